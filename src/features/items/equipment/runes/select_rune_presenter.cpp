#include "features/items/equipment/runes/select_rune_presenter.h"

#include "features/items/equipment/runes/inventory_rune_detail_view.h"

namespace items {

SelectRunePresenter::SelectRunePresenter(InventoryRuneDetailView& view, const rx::Observable<StackedRune>& tappedStacks,
                                         const rx::Observable<InventoryCategory>& tappedCategory, Sell sell)
    : view(view), sell(std::move(sell)) {
  subscriptions << tappedCategory.Subscribe(
      [&view](InventoryCategory category) { view.Object().SetActive(category == InventoryCategory::StackedRune); });
  subscriptions << tappedStacks.Subscribe([this](const StackedRune& stack) {
    selectedStackedRune = stack;
    this->view->SetRune(stack);
  });
  RunOn(view.ObserveClickedSellButton(), [this] { return SellSelected(); });
}

engine::Task<> SelectRunePresenter::SellSelected() {
  if (!selectedStackedRune) co_return;
  selectedStackedRune = co_await sell(*selectedStackedRune);
  if (!view) co_return;
  if (selectedStackedRune)
    view->SetRune(*selectedStackedRune);
  else
    view->ResetDetailView();
}

}  // namespace items
