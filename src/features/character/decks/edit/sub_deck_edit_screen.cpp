/*
 * Connects the sub deck view to the deck data and to the editor. User actions become a DeckEdit
 * from the editor, which goes through ApplyDeckEdit; the handlers never redraw the deck
 * themselves. The redraw comes from the deck change signal, which calls ShowDeck. Reset, recommend
 * and swap may first wait for the player's confirmation, and a refusal ends the task with nothing
 * applied.
 */
#include "features/character/decks/edit/sub_deck_edit_screen.h"

#include "audio/se_helper.h"
#include "features/character/decks/rules/deck_badge.h"
#include "features/character/decks/rules/deck_helper.h"
#include "puser/job.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace character {

SubDeckEditController::SubDeckEditController(SubDeckEditView& view, const DeckEditContext& context)
    : view(view), context(context), editor(context.decks) {
  SubDeckView& deckView = view.DeckView();
  subscriptions << context.decks.ObserveDeckOrPiecesChanged().Subscribe([this](auto) { ShowDeck(); });
  subscriptions << context.total.ObservePowerChanged().Subscribe([&view](uint32_t power) { view.SetPower(power); });
  subscriptions << deckView.ObserveEdit().Subscribe(
      [this](const DeckEditEvent& slot) { OpenEquipmentSelection(slot); });
  subscriptions << deckView.ObserveDetail().Subscribe([this](const auto& piece) { dialog = OpenSlotDetail(piece); });
  RunOn(view.ObserveResetClicked(), [this] { return ResetAsync(); });
  RunOn(view.ObserveRecommendClicked(), [this] { return RecommendAsync(); });
  RunOn(view.SwapButtons().ObserveClicked(), [this](int line) { return SwapAsync(line); });

  const uint32_t jobId = context.decks.CurrentDeck()->job_id();
  // The last seen level must be read before SyncSubDeckLastLevel overwrites it below. If the
  // player last saw level 10 and the job is now at 12, the badge gets 10 on this visit and 12 on
  // the next; with the order reversed it would get 12 at once and nothing would count as new.
  deckView.SetBadge(DeckBadge::Instance().GetLastJobLevel(jobId), context.decks.CreateSubDeckSlot());
  deckView.RefreshPosition();
  DeckBadge::Instance().SyncSubDeckLastLevel(jobId);
}

void SubDeckEditController::ShowDeck() {
  const DeckRecord deck = context.decks.CurrentDeck();
  view.SetName(DeckHelper::GetDeckName(*deck));
  view.DeckView().SetDeck(context.decks.CreateSubDeck(*deck), context.decks.CreateSubDeckSlot());
  // Both buttons get the same CanSwap answer, asked again at each change of the deck.
  for (const int line : {0, 1}) view.SwapButtons().Show(line, /*isEditable=*/true, editor.CanSwap());
}

void SubDeckEditController::OpenEquipmentSelection(const DeckEditEvent& slot) {
  audio::SeHelper::Ok();
  // The callback captures the slot by value because it runs after this handler has returned, when
  // the event it came from may be gone.
  dialog = context.selectionDialog.Open({.category = slot.category, .id = slot.equipment->Id()},
                                        [this, slot](const items::EquipmentPtr& piece) {
                                          Run(ApplyDeckEdit(editor.Edit(slot.lineIndex, slot.slotIndex, piece)));
                                        });
}

engine::Task<> SubDeckEditController::ResetAsync() {
  // The question is put only when the reset yields a record. The edit is computed anew after the
  // dialog instead of being kept across it.
  if (editor.Reset().record && !co_await ui::Confirm(app::Term("Deck/AlertResetSubDeck"))) co_return;
  co_await ApplyDeckEdit(editor.Reset());
}

engine::Task<> SubDeckEditController::RecommendAsync() {
  // Computed once and kept across the dialog, so the edit that is applied is the very one the
  // question was about.
  const DeckEdit edit = editor.Recommend();
  if (edit.record && !co_await ui::Confirm(app::Term("Deck/AlertRecommenedSubDeck"))) co_return;
  co_await ApplyDeckEdit(edit);
}

engine::Task<> SubDeckEditController::SwapAsync(int line) {
  // IsSwapDeckFull is asked only when a swap is possible at all. Otherwise no question is shown
  // and the result of Swap goes straight to ApplyDeckEdit.
  const bool losesPieces = editor.CanSwap() && editor.IsSwapDeckFull(line);
  if (losesPieces && !co_await ui::Confirm(app::Term("Deck/AlertFullSubDeckSwap"))) co_return;
  co_await ApplyDeckEdit(editor.Swap(line));
}

}  // namespace character
