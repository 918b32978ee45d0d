#include "features/character/decks/edit/main_deck_edit_controller.h"

#include "app/stored_data/job_deck_queries.h"
#include "audio/se_helper.h"
#include "engine/text/blank.h"
#include "features/character/decks/dialogs/deck_group_edit_name_dialog_view.h"
#include "features/character/decks/dialogs/deck_group_selection_dialog.h"
#include "features/character/decks/dialogs/recommend_dialog_view.h"
#include "features/character/decks/edit/main_deck_edit_view.h"
#include "features/character/decks/rules/deck_badge.h"
#include "features/character/decks/rules/deck_helper.h"
#include "features/character/details/battle_setting_dialog.h"
#include "features/character/stats/parameter_detail_dialog_view.h"
#include "features/common/unlocks/content_transition.h"
#include "net/api/job_api.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace character {

using app::Term;

MainDeckEditController::MainDeckEditController(MainDeckEditView& view, const DeckEditContext& context,
                                               std::function<void()> openSubDeck)
    : view(view), context(context), decks(context.decks), editor(decks), openSubDeck(std::move(openSubDeck)) {
  FollowDeck();
  ConnectSlots();
  ConnectDeckChoice();
  ConnectFooter();
}

void MainDeckEditController::Enter() {
  auto& badge = DeckBadge::Instance();
  const auto slots = decks.CreateSubDeckSlot();
  view.DeckView().SetBadge(badge.GetLastTotalJobLevel(), decks.CreateMainDeckLock());
  view.SetSubDeckButton(slots.IsUnlocked(), slots.HasUnread(badge.GetLastJobLevel(decks.CurrentDeck()->job_id())));
  badge.SyncMainDeckLastSlotNumber();
}

void MainDeckEditController::FollowDeck() {
  subscriptions << decks.ObserveDeckOrPiecesChanged().Subscribe(
      [this](auto) { view.SetDeck(decks.CreateMainDeck(decks.CurrentDeck()), decks.CreateMainDeckLock()); });
  subscriptions << decks.ObserveJobDeckChanged().AsUnit().Merge(decks.ObserveJobGroupChanged()).Subscribe([this](auto) {
    view.SetGroupName(app::GetGroupName(*CurrentGroup()));
  });
  subscriptions << context.total.ObservePowerChanged().Subscribe([this](uint32_t power) { view.SetPower(power); });
  subscriptions << copyIndex.Subscribe([this](uint32_t index) { view.ToggleCopyAndPaste(index == 0); });
}

void MainDeckEditController::ConnectSlots() {
  const MainDeckView& deckView = view.DeckView();
  subscriptions << deckView.ObserveEdit().Subscribe(
      [this](const DeckEditEvent& slot) { OpenEquipmentSelection(slot); });
  subscriptions << deckView.ObserveDetail().Subscribe([this](const auto& piece) { dialog = OpenSlotDetail(piece); });
  subscriptions << deckView.ObserveLineInfoClicked().Subscribe([this](int line) {
    dialog = ParameterDetailDialogView::Open(Term("DeckLine", line + 1),
                                             ParameterFactory::CreateByDeckLine(line).Parameter());
  });
  RunOn(deckView.ObserveSwapDeck(), [this](int line) { return ApplyDeckEdit(editor.Swap(line)); });
}

void MainDeckEditController::ConnectDeckChoice() {
  RunOn(view.ObservePageTurned(), [this](int step) { return StepAsync(step); });
  RunOn(view.ObservePasteClicked(), [this] { return PasteAsync(); });
  subscriptions << view.ObserveCopyClicked().Subscribe([this](auto) { Copy(); });
  subscriptions << view.ObserveSwitchDeckGroupClicked().Subscribe([this](auto) {
    dialog = DeckGroupSelectionDialog::Open(decks, [this](uint32_t index) { Run(ChangeIndexAsync(index)); });
  });
  subscriptions << view.ObserveEditNameClicked().Subscribe([this](auto) {
    dialog = DeckGroupEditNameDialogView::Open(CurrentGroup()->label(), decks.CurrentDeck()->label(),
                                               [this](const DeckRename& rename) { Run(EditNameAsync(rename)); });
  });
  subscriptions << view.ObserveClassMenuClicked().Subscribe(
      [](auto) { common::ContentTransition::Jump(client::ContentType::Class); });
}

void MainDeckEditController::ConnectFooter() {
  RunOn(view.ObserveReleaseAllClicked(), [this] { return ReleaseAllAsync(); });
  subscriptions << view.ObserveSubDeckClicked().Subscribe([this](auto) { OpenSubDeck(); });
  subscriptions << view.ObserveRecommendDeckClicked().Subscribe([this](auto) {
    dialog = RecommendDialogView::Open([this](const RecommendData& data) { Run(EditRecommendAsync(data)); });
  });
  subscriptions << view.ObserveBattleSettingClicked().Subscribe([this](auto) {
    const DeckRecord deck = decks.CurrentDeck();
    dialog = BattleSettingDialog::Open(
        {deck->hp_use_at(), deck->hp_use_order()},
        [this](const BattleSettingSet& chosen) { Run(ApplyDeckEdit(editor.BattleSetting(chosen))); });
  });
}

void MainDeckEditController::OpenEquipmentSelection(const DeckEditEvent& slot) {
  audio::SeHelper::Ok();
  dialog = context.selectionDialog.Open({.category = slot.category, .id = slot.equipment->Id()},
                                        [this, line = slot.lineIndex](const items::EquipmentPtr& piece) {
                                          Run(ApplyDeckEdit(editor.Edit(line, piece)));
                                        });
}

void MainDeckEditController::OpenSubDeck() {
  const auto slots = decks.CreateSubDeckSlot();
  if (slots.IsUnlocked()) return openSubDeck();
  dialog = ui::Owned(ui::OpenOk(Term("Deck/AlertSubDeckLocked", slots.GetUnlockLevel())));
}

void MainDeckEditController::Copy() {
  const uint32_t index = decks.CurrentDeck()->idx();
  copyIndex = index;
  ui::GeneralMessage::Instance().PostFront(
      Term("Deck/DeckCopy", DeckHelper::GetGroupIndex(index), DeckHelper::GetDeckIndexInGroup(index)));
}

engine::Task<> MainDeckEditController::PasteAsync() {
  const uint32_t from = copyIndex.Value(), to = decks.CurrentDeck()->idx();
  const uint32_t group = DeckHelper::GetGroupIndex(to), place = DeckHelper::GetDeckIndexInGroup(to);
  if (from != to) {
    const auto question =
        Term("Deck/AlertPasteDeck", DeckHelper::GetGroupIndex(from), DeckHelper::GetDeckIndexInGroup(from));
    if (editor.Paste(from).record && !co_await ui::Confirm(question)) co_return;
    co_await ApplyDeckEdit(editor.Paste(from));
  }
  ui::GeneralMessage::Instance().PostFront(from == to
                                               ? Term("Deck/DeckCopyCancel", group, place)
                                               : Term("Deck/DeckPaste", group, place, DeckHelper::GetGroupIndex(from),
                                                      DeckHelper::GetDeckIndexInGroup(from)));
  copyIndex = 0;
}

engine::Task<> MainDeckEditController::ChangeIndexAsync(uint32_t index) {
  if (const DeckRecord stored = decks.FindDeck(index))
    co_await net::DeckApi::JobDeckChange(stored->job_id(), index);
  else
    co_await net::DeckApi::JobDeckSet(*editor.CreateCopyAt(index));
}

engine::Task<> MainDeckEditController::StepAsync(int step) {
  co_await ChangeIndexAsync(DeckHelper::GetNeighbour(decks.CurrentDeck()->idx(), step));
  view.PlaySwitchDeckAnimation(step);
}

engine::Task<> MainDeckEditController::EditNameAsync(DeckRename rename) {
  const std::string name(engine::Trim(rename.name));
  if (const auto refusal = MainDeckEditor::ValidateName(name)) co_return co_await ui::Inform(*refusal);
  const auto group = CurrentGroup();
  const DeckRecord deck = decks.CurrentDeck();
  if (rename.target == DeckRename::Target::Group) {
    if (name != app::GetGroupName(*group))
      co_await net::DeckApi::JobDeckGroupLabelChange(group->job_id(), group->idx(), name);
  } else if (name != DeckHelper::GetDeckName(*deck)) {
    co_await net::DeckApi::JobDeckLabelChange(deck->job_id(), deck->idx(), name);
  }
}

engine::Task<> MainDeckEditController::EditRecommendAsync(RecommendData data) {
  co_await ApplyDeckEdit(editor.Recommend(data));
  ui::TutorialEventSystem::Notify(ui::TutorialEvCode::CharacterDeck_RecommendCompleted);
}

engine::Task<> MainDeckEditController::ReleaseAllAsync() {
  if (editor.ReleaseAll().record && !co_await ui::Confirm(Term("Deck/AlertClearDeck"))) co_return;
  co_await ApplyDeckEdit(editor.ReleaseAll());
}

std::shared_ptr<const puser::JobDeckGroup> MainDeckEditController::CurrentGroup() const {
  return decks.Group(DeckHelper::GetGroupIndex(decks.CurrentDeck()->idx()));
}

}  // namespace character
