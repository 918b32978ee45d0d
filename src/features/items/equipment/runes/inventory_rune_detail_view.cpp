/*
 * Fills and clears the panel for a selected rune stack, with either the details or the "nothing
 * selected" message visible. SetRune and ResetDetailView switch between the two and keep
 * currentRune in step, which the stats button reads when it is clicked.
 */
#include "features/items/equipment/runes/inventory_rune_detail_view.h"

#include "features/items/equipment/runes/rune_stats_dialog.h"
#include "features/items/inventory/rules/stacked_rune.h"
#include "pmaster/rune.pb.h"
#include "ui/dialogs/show_on_window.h"

namespace items {

void InventoryRuneDetailView::Created() {
  subscriptions << runeRaritiesStatsButton->ObserveClick().Subscribe([this](auto) {
    // The serial holder has room for one dialog, so opening another disposes of the one before.
    if (currentRune) statsDialog = ui::Owned(RuneStatsDialog::Open(*currentRune));
  });
}

void InventoryRuneDetailView::SetRune(const StackedRune& stack) {
  currentRune = &stack.Master();
  noSelectMessageObject->SetActive(false);
  rootObject->SetActive(true);
  UpdateDetailView(stack);
  // Passes the player's own record, not just a level, so that the rune's options show.
  details->Setup(*currentRune, stack.GetRune()->User());
  runeRaritiesStatsButton->Object().SetActive(IsRuneDetailAvailable(*currentRune));
  // A sell price of 0 marks a rune that can't be sold.
  sellButton->Object().SetActive(currentRune->sell_price() != 0);
}

void InventoryRuneDetailView::UpdateDetailView(const StackedRune& stack) {
  iconView->SetStackedIconData(common::StackedRuneIconData::From(stack));
}

void InventoryRuneDetailView::ResetDetailView() {
  currentRune = nullptr;
  rootObject->SetActive(false);
  noSelectMessageObject->SetActive(true);
}

}  // namespace items
