/*
 * Runs the two phases of an operation on one base, with helpers that other operations share. Start
 * goes to the materials if the root already holds a usable base, or else to the list of bases.
 * Picking a base stores its id in the root and moves on; removing it clears the id and goes back.
 * That id is the shared state: the record is looked up from it each time and not kept here. Each
 * change of the list leads to Refresh, which redraws the slot and the preview.
 */
#include "features/items/blacksmith/operation_presenter.h"

#include "app/busy/shared_interactable_mask.h"
#include "audio/se_helper.h"
#include "engine/ui/theme.h"
#include "features/items/blacksmith/blacksmith_root_behaviour.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "features/items/equipment/runes/rune_stats_dialog.h"
#include "puser/equipment.pb.h"
#include "scene/back_key_event.h"
#include "ui/confirmations/advertisement_dialog.h"
#include "ui/marquee/general_marquee.h"

namespace items {

RequestLocks::RequestLocks(PossessionModel& list)
    : backKey(scene::BackKeyEvent::IgnoreClick()),
      marquee(ui::GeneralMarquee::Instance().Suspend()),
      input(app::LockInput()),
      listUpdates(list.SuspendUpdate()) {}

// The list resumes first, so that input returns to a list that already takes updates again.
void RequestLocks::ReleaseInput() {
  listUpdates.Dispose();
  input.Dispose();
}

// ---- any operation

OperationPresenter::OperationPresenter(BlacksmithRootBehaviour& root)
    : root(root), list(root.Possession()), choice(list.Model()) {}

void OperationPresenter::ToggleMaterial(const LightweightEquipment& piece) {
  const bool chooses = !choice.IsChosen(piece.Id());
  // Runes are checked only when a piece is being added; one that is already chosen can be taken
  // out regardless.
  if (chooses && !choice.Offer().takesRunes && AnyEquipRune(piece.User())) return RuneUtil::OpenAlertEquipmentRune();
  if (chooses && choice.IsFull()) {
    // With a selectMax of 1, a tap on B while A is chosen clears A, and any chosen items with it,
    // before B goes in. With another limit the tap ends here, without a sound.
    if (choice.Offer().selectMax != 1) return;
    choice.ClearEquipmentSelection();
    choice.ItemSelection().Clear();
  }
  choice.SetChosen(piece.Id(), chooses);
  PlaySelection(chooses);
}

void OperationPresenter::PlaySelection(bool isSelected) {
  isSelected ? audio::SeHelper::Select() : audio::SeHelper::DeSelect();
}

namespace {

// The parameters are taken by value because the coroutine may go on after its caller has returned;
// its frame then keeps them while the dialog is open. If the player declines, `redeem` isn't run.
engine::Task<> RedeemVideo(economy::Advertisement video, std::string question, std::function<engine::Task<>()> redeem) {
  if (co_await ui::ConfirmAdvertisement({question, video.GetCurrentCount(), video.GetMaxCount()})) co_await redeem();
}

}  // namespace

void OperationPresenter::OfferVideo(DecisionButton& button, proto::AdvertisingType::Enum type,
                                    std::function<std::string()> question, std::function<engine::Task<>()> redeem) {
  using economy::AdvertisementRepository;
  // The button is captured by reference, so it must outlive this subscription.
  subscriptions << AdvertisementRepository::ObserveChanged(type).Subscribe(
      [&button](const economy::Advertisement& video) { button.SetAdvertisement(video, true); });
  // The video and the question are fetched at each press, so the dialog shows the counts of that
  // moment.
  RunOn(button.OnActiveButtonObservable(),
        [=] { return RedeemVideo(AdvertisementRepository::CreateByType(type), question(), redeem); });
}

// ---- operations on one base

void SingleBaseView::ShowHelp(std::string text, bool isShortage) {
  helpText->SetText(std::move(text));
  helpText->SetColor(engine::ThemeColor(isShortage ? "bad" : "muted"));
}

SingleBasePresenter::SingleBasePresenter(BlacksmithRootBehaviour& root, SingleBaseView& view, SubTitleType menu,
                                         std::string baseHelp)
    : OperationPresenter(root), frame(view), menu(menu), baseHelp(std::move(baseHelp)) {
  subscriptions << list.ObserveChanged().Subscribe([this](auto) { Refresh(); });
  subscriptions << view.BaseItem().ObserveRemoveClicked().Subscribe([this](auto) {
    PlaySelection(false);
    SelectBase();
  });
  subscriptions << view.BaseItem().ObserveLongPress().Subscribe([this](auto) {
    if (const auto base = Base()) list.OpenEquipmentDetailDialog(choice.Equipments().Find(base->id()), true);
  });
  // The button itself lets a press through only when it is ready and payable. This adds that there
  // must be a base at the moment of the press.
  RunOn(view.Decision().OnActiveButtonObservable().Where([this](auto) { return Base() != nullptr; }),
        [this] { return Decide(); });
}

void SingleBasePresenter::Start() { SelectMaterials(); }

bool SingleBasePresenter::CanBeBase(const puser::Equipment& piece) const { return CanEnableSubmenu(piece, menu); }

PossessionOffer SingleBasePresenter::BaseOffer() const {
  return {.selectable = [this](const LightweightEquipment& piece) { return CanBeBase(piece.User()); }};
}

void SingleBasePresenter::PickBase(const LightweightEquipment& piece) {
  root.SetBaseEquipmentId(piece.Id());
  PlaySelection(true);
  SelectMaterials();
}

auto SingleBasePresenter::Base() const -> Record { return FindUserEquipment(root.BaseEquipmentId()); }

void SingleBasePresenter::SelectBase() {
  // Read before the id is cleared, as its category is needed at the end to open the list where
  // that base belongs.
  const auto previous = Base();
  root.SetBaseEquipmentId(0);
  frame.Decision().Reset();
  list.Open(BaseOffer(), {.onIconClicked = [this](const EquipmentPtr& piece) { PickBase(*piece); }},
            app::Term("Blacksmith/InformationBase"));
  if (previous) choice.SetInventoryCategory(ToInventoryCategory(GroupCategory(*previous)));
}

void SingleBasePresenter::SelectMaterials() {
  const auto base = Base();
  // The base may come from another tab whose rule differs from this one. If it doesn't fit here,
  // SelectBase clears it from the root as well.
  if (!base || !CanBeBase(*base)) return SelectBase();
  // Nothing in this class makes the button ready again; that is left to the derived operation once
  // its choice is complete.
  frame.Decision().SetReady(false);
  SetupMaterialItem(base);
}

void SingleBasePresenter::ShowHelp(std::string hint, std::vector<std::string> shortages) {
  // The button judges the price, so its cost must be set before this call. A lack of money comes
  // last in the list.
  if (!frame.Decision().IsDodoCost()) shortages.push_back(app::Term("Blacksmith/EnhancedHelpLackOfDodo"));
  if (shortages.empty()) return frame.ShowHelp(std::move(hint));
  std::string lines;
  // The line break goes before every shortage but the first, so "A" and "B" give two lines with no
  // empty one at the end.
  for (const auto& shortage : shortages) lines += (lines.empty() ? "" : "\n") + shortage;
  frame.ShowHelp(lines, true);
}

void SingleBasePresenter::Refresh() {
  const auto base = Base();
  // SelectBase sets the id to 0, so a later Refresh doesn't enter this branch again. `base` stays
  // null, and the code below empties the slot.
  if (!base && root.BaseEquipmentId() != 0) SelectBase();  // it was sold from its detail dialog
  frame.SetHasBase(base != nullptr);
  if (base) {
    frame.BaseItem().Load(*base, choice.States().GetEquipmentState(base->id()));
    return ShowPreview(*base);
  }
  frame.BaseItem().Unload();
  frame.ShowHelp(baseHelp);
}

}  // namespace items
