/*
 * Keeps the selected stack and the detail panel in step. Taps, stock changes and Deselect all go
 * through Select, which stores the selection and then redraws the panel. The sell button passes
 * the stored stack to the callback given at construction.
 */
#include "features/items/equipment/runes/select_rune_presenter.h"

#include "features/items/equipment/runes/inventory_rune_detail_view.h"

namespace items {

SelectRunePresenter::SelectRunePresenter(InventoryRuneDetailView& view, const rx::Observable<StackedRune>& tappedStacks,
                                         const rx::Observable<InventoryCategory>& tappedCategory, Sell sell)
    : view(view), sell(std::move(sell)) {
  subscriptions << tappedCategory.Subscribe(
      [&view](InventoryCategory category) { view.Object().SetActive(category == InventoryCategory::StackedRune); });
  subscriptions << tappedStacks.Subscribe([this](const StackedRune& stack) { Select(stack); });
  // Without a selection the click ends in a task that is already finished.
  RunOn(view.ObserveClickedSellButton(),
        [this] { return selectedStackedRune ? this->sell(*selectedStackedRune) : engine::Finished(); });
}

void SelectRunePresenter::FollowStock(const StackedRuneList& stacks) {
  if (!selectedStackedRune) return;
  const auto idOf = [](const RunePtr& rune) { return rune->Id(); };
  const auto holdsSelected = [&](const StackedRune& stack) {
    // Stacks are matched by the runes they share: if runes 5, 6 and 7 were selected and 5 is sold,
    // the stack that holds 6 or 7 is selected next. If none is left, the selection is cleared.
    return std::ranges::find_first_of(stack.runes, selectedStackedRune->runes, {}, idOf, idOf) != stack.runes.end();
  };
  const auto found = std::ranges::find_if(stacks, holdsSelected);
  Select(found == stacks.end() ? std::nullopt : std::optional(*found));
}

void SelectRunePresenter::Select(std::optional<StackedRune> stack) {
  selectedStackedRune = std::move(stack);
  // The view is held weakly and may be gone by now; the selection is stored all the same.
  if (!view) return;
  selectedStackedRune ? view->SetRune(*selectedStackedRune) : view->ResetDetailView();
}

}  // namespace items
