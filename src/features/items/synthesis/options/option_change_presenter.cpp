/*
 * Redraws a piece's options for orbs or a video. Choosing a base leads to the preview, which sets
 * the price and readies the decision. Decide asks for the price first, while the video offer calls
 * Redraw on its own; the flag tells the server which of the two it was. Redraw keeps the record
 * from before the request, so the result can set the old options beside the new ones.
 */
#include "features/items/synthesis/options/option_change_presenter.h"

#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "features/items/synthesis/rules/option_redraw.h"
#include "net/api/equipment_api.h"
#include "puser/equipment.pb.h"
#include "scene/tutorials/tutorial_context.h"

namespace items {

using app::Term;

namespace {

// A function rather than a stored string, so OfferVideo can take it as it is and Decide can call
// it.
std::string RedrawQuestion() { return Term("CharacterTop/ConfirmOptionSkillRedraw"); }

}  // namespace

OptionChangePresenter::OptionChangePresenter(BlacksmithRootBehaviour& blacksmith, BlacksmithOptionChangeView& view)
    : SingleBasePresenter(blacksmith, view, SubTitleType::OptionChange, Term("Blacksmith/OptionChangeHelpBase")),
      view(view) {
  view.Decision().SetLabel(Term("Blacksmith/OptionChangeButtonLabel"));
  view.Decision().PayWithOrbs();
  view.Decision().SetBoostSource(proto::BoostSourceMain::EquipmentOptionChangeCost);
  OfferVideo(view.Video(), proto::AdvertisingType::OptionSkill, RedrawQuestion, [this] { return Redraw(true); });
  // The video is ready only while there is a base.
  subscriptions << list.ObserveChanged().Subscribe([this](auto) { this->view.Video().SetReady(Base() != nullptr); });
  Run(scene::TutorialContext::LaunchIfNotDone(proto::FunctionalTutorialID::BlacksmithOptionChange));
}

// A redraw takes no materials, so the list still offers other bases.
void OptionChangePresenter::SetupMaterialItem(Record base) {
  PossessionOffer offer = BaseOffer();
  offer.baseId = base->id();
  // A tap on the current base does nothing; another piece becomes the base.
  const auto pick = [this, base](const EquipmentPtr& piece) {
    if (piece->Id() != base->id()) PickBase(*piece);
  };
  list.Open(offer, {.onIconClicked = pick}, Term("Blacksmith/InformationBase"));
  choice.SetInventoryCategory(ToInventoryCategory(GroupCategory(*base)));
}

void OptionChangePresenter::ShowPreview(const puser::Equipment& base) {
  view.ShowOptions(base);
  view.ShowStatus({});
  view.Decision().SetDodoCost(OptionRedrawPrice(base), true);
  view.Decision().SetReady(true);
  // Judges the price set above, so it has to stay after SetDodoCost.
  if (!view.Decision().IsDodoCost()) return view.ShowHelp(Term("Blacksmith/OptionChangeHelpLackOfOrbs"), true);
  view.ShowHelp(Term("Blacksmith/OptionChangeHelpSelected"));
}

engine::Task<> OptionChangePresenter::Decide() {
  if (co_await ui::AskForPrice(view.Decision().Confirmation(RedrawQuestion()))) co_await Redraw(false);
}

engine::Task<> OptionChangePresenter::Redraw(bool isForAd) {
  const Record before = Base();
  // Leaves before input is locked or a request is sent.
  if (!before) co_return;
  RequestLocks locks(choice);
  // Total power is read before the request, since afterwards it counts the new options.
  const uint32_t powerBefore = character::TotalFightingPower();
  co_await net::EquipmentApi::EquipmentOptionSkillRedraw(before->id(), isForAd);

  const auto result = OpenResult<BlacksmithOptionChangeResultView>();
  co_await result->Play(*before, *FindUserEquipment(before->id()), {powerBefore, character::TotalFightingPower()});
  // Input has to be back before the wait for the closing tap.
  locks.ReleaseInput();
  co_await result->WaitForTap();
}

}  // namespace items
