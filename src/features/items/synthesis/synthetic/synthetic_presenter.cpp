#include "features/items/synthesis/synthetic/synthetic_presenter.h"

#include "features/items/blacksmith/blacksmith_root_behaviour.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "features/items/synthesis/rules/rank_up.h"
#include "features/items/synthesis/rules/synthesis.h"
#include "features/items/synthesis/synthetic/synthetic_dialogs.h"
#include "scene/tutorials/tutorial_context.h"

namespace items {

using app::Term;

SyntheticPresenter::SyntheticPresenter(BlacksmithRootBehaviour& blacksmith, BlacksmithSyntheticView& view)
    : RarityChangePresenter(blacksmith, view, blacksmith.SubTitle(), Term("Blacksmith/SynthesisBaseSelect")),
      view(view),
      kind(blacksmith.SubTitle()),
      filter(list, kind) {
  view.Decision().SetLabel(Term("Blacksmith/SynthesisButtonLabel"));
  view.Decision().SetBoostSource(proto::BoostSourceMain::EquipmentEvolutionSynthesisCost);
  OfferVideo(
      view.Video(), proto::AdvertisingType::EquipmentEvolutionSynthesis, [this] { return SyntheticQuestion(kind); },
      [this] { return Synthesize(true); });
  subscriptions << list.ObserveChanged().Subscribe(
      [this](auto) { this->view.Video().SetReady(!choice.ChosenIds().empty()); });
  subscriptions << view.Slot().OnClickObservable().Subscribe([this](auto) {
    PlaySelection(false);
    choice.ClearEquipmentSelection();
  });
  subscriptions << view.Slot().ObserveLongPress().Subscribe([this](auto) {
    for (const auto& material : choice.ChosenEquipments()) list.OpenEquipmentDetailDialog(material, false);
  });
  subscriptions << view.ObserveBatchClicked().Subscribe(
      [&blacksmith](auto) { blacksmith.Switch(SubTitleType::BatchSynthetic); });
  Run(scene::TutorialContext::LaunchIfNotDone(proto::FunctionalTutorialID::BlacksmithSynthetic));
}

// Unlike a piece of the list, a base from another screen may be locked or worn.
bool SyntheticPresenter::CanBeBase(const puser::Equipment& piece) const {
  return SingleBasePresenter::CanBeBase(piece) && NextEvolution(piece);
}

PossessionOffer SyntheticPresenter::BaseOffer() const {
  return {.tabs = SyntheticTabs(kind),
          .selectable = [](const LightweightEquipment& piece) { return IsSynthesisBase(piece.User()); }};
}

void SyntheticPresenter::PickBase(const LightweightEquipment& piece) {
  if (!RefuseAsSyntheticBase(piece, choice)) SingleBasePresenter::PickBase(piece);
}

void SyntheticPresenter::SetupMaterialItem(Record base) {
  const auto fits = [this, base](const LightweightEquipment& piece) {
    return IsSynthesisPair(*base, piece.User()) && choice.CanConsumable(piece);
  };
  list.Open({.tabs = {InventoryCategory::ReinforcedMaterial},
             .baseId = base->id(),
             .selectable = fits,
             .listed = fits,
             .selectMax = 1},
            {.onIconClicked = [this](const EquipmentPtr& piece) { ToggleMaterial(*piece); }},
            Term("Blacksmith/InformationMaterial"));
}

void SyntheticPresenter::ShowPreview(const puser::Equipment& base) {
  const EquipmentList chosen = choice.ChosenEquipments();
  const puser::Equipment after = GetNextRankEquipment(base);
  view.ShowStatus(ChangeRows(base, after));
  view.AfterItem().ShowUnknown(after, Term("Blacksmith/RankUpFuture"));
  if (chosen.empty())
    view.Slot().ShowEmpty(Term("Blacksmith/InheritanceSource"));
  else
    view.Slot().Show(chosen.front()->User(), Term("Blacksmith/InheritanceSource"));
  view.Slot().SetCountText({});
  view.Decision().SetDodoCost(chosen.empty() ? 0 : SynthesisCost(base), chosen.empty());
  view.Decision().SetReady(!chosen.empty());

  if (!chosen.empty()) return ShowHelp(Term("Blacksmith/SynthesisDecisionSelect"));
  if (choice.SelectableEquipments().empty()) return ShowHelp({}, {Term("Blacksmith/SynthesisLackOfMaterials")});
  ShowHelp(Term("Blacksmith/SynthesisMaterialSelect"));
}

engine::Task<> SyntheticPresenter::Decide() {
  const bool isLocked = Base()->is_protected() != 0;
  if (co_await ConfirmSynthesis(view.Decision().Confirmation(SyntheticQuestion(kind)), isLocked))
    co_await Synthesize(false);
}

engine::Task<> SyntheticPresenter::Synthesize(bool isForAd) {
  const std::vector baseIds{root.BaseEquipmentId()};
  const std::vector materialIds = choice.ChosenIds();
  if (materialIds.empty()) return engine::Finished();
  return Raise([=] { return net::EquipmentApi::Evolution(baseIds, materialIds, isForAd); },
               Term("Blacksmith/SynthesisResult"), kSynthesisResult);
}

}  // namespace items
