/*
 * Connects the item lists and the rune list to the inventory and turns taps on their icons into
 * two streams, one for items and one for runes. The last tap is kept as a master id, which the
 * icons compare with their own. MarkTapped and MarkBasket swap the providers that decide which
 * icons are marked, and both need AddRuneList to have been called first.
 */
#include "features/items/inventory/screen/inventory_lists_presenter.h"

#include "app/text/localized_format_string.h"
#include "engine/rx/sources.h"
#include "features/items/inventory/rules/actions/fragment_exchange_limits.h"
#include "features/items/inventory/screen/inventory_category_selection_presenter.h"
#include "features/items/sale/collective_sale_presenter.h"
#include "master/queries/items.h"
#include "pmaster/rune.pb.h"

namespace items {

rx::Observable<bool> InventoryListsPresenter::ObserveShown(InventoryCategory tab) const {
  return currentTab.Select([tab](InventoryCategory current) { return current == tab; });
}

void InventoryListsPresenter::AddItemList(InventoryCategory tab, InventoryIconListView& view) {
  view.SetEmptyMessage(app::Term("CharacterTop/NoItemText", InventoryTabLabel(tab)));
  // The models are passed as a function, so sorting happens when the list asks for them, not on
  // each change of a hidden tab.
  const ItemIcons::Source source{[this, tab] { return inventory.SortedItems(tab); }, inventory.ObserveChanged(tab),
                                 ObserveShown(tab)};
  auto& list = itemLists.emplace_back(view, source, [](common::ItemIconView& icon, const Item& item) {
    const auto& row = item.master->row;
    icon.SetItemIconData(common::ItemIconData::From(row, item.quantity, master::IsUseInfinite(row)));
    icon.ShowExchangeIcon(CheckShowExchangeIcon(item));
  });
  list.SetNewLabelStateProvider([this](const Item& item) { return rx::Return(inventory.NewLabels().GetState(item)); });
  subscriptions << list.ObserveSelected().Subscribe([this](const Item& item) {
    // The other kind's id is cleared before this one is set, which keeps at most one of them
    // nonzero. After item 12, tapping rune 7 leaves 0 and 7.
    tappedRuneId = 0;
    tappedItemId = item.master->id;
    tappedItem.OnNext(item);
  });
}

void InventoryListsPresenter::AddRuneList(InventoryIconListView& view) {
  constexpr auto kTab = InventoryCategory::StackedRune;
  view.SetEmptyMessage(app::Term("CharacterTop/NoItemText", InventoryTabLabel(kTab)));
  const RuneIcons::Source source{[this] { return inventory.SortedRunes(); }, inventory.ObserveChanged(kTab),
                                 ObserveShown(kTab)};
  runeList.emplace(view, source, [](common::RuneIconView& icon, const StackedRune& stack) {
    icon.SetStackedIconData(common::StackedRuneIconData::From(stack));
  });
  runeList->SetNewLabelStateProvider(
      [this](const StackedRune& stack) { return rx::Return(inventory.NewLabels().GetState(stack)); });
  subscriptions << runeList->ObserveSelected().Subscribe([this](const StackedRune& stack) {
    tappedItemId = 0;
    tappedRuneId = stack.Master().id();
    tappedRune.OnNext(stack);
  });
}

// Clearing the ids first means that a mark from before the sale does not come back when the sale
// ends.
void InventoryListsPresenter::MarkTapped() {
  tappedItemId = 0;
  tappedRuneId = 0;
  // Gives each icon its own stream of whether it is marked. Ids are those of master rows, so
  // stacks of 99, 99 and 2 of one rune are marked together.
  const auto observeIs = [](const rx::ReactiveProperty<uint32_t>& tappedId, uint32_t id) {
    return tappedId.Observe().Select([id](uint32_t tapped) { return tapped == id; });
  };
  for (auto& list : itemLists) {
    list.SetSelectedStateProvider([=, this](const Item& item) { return observeIs(tappedItemId, item.master->id); });
    // Lifts the limit that MarkBasket puts on items that cannot be sold.
    list.SetButtonInteractableProvider([](const Item&) { return rx::Return(true); });
  }
  runeList->SetSelectedStateProvider(
      [=, this](const StackedRune& stack) { return observeIs(tappedRuneId, stack.Master().id()); });
}

void InventoryListsPresenter::MarkBasket(const CollectiveSalePresenter& sale) {
  for (auto& list : itemLists) {
    // The providers keep a reference to the sale, so it must outlive their use or be replaced
    // through MarkTapped before it goes.
    list.SetSelectedStateProvider([&sale](const Item& item) { return sale.ObserveSelected(item); });
    list.SetButtonInteractableProvider([](const Item& item) { return rx::Return(item.master->IsSell()); });
  }
  runeList->SetSelectedStateProvider([&sale](const StackedRune& stack) { return sale.ObserveSelected(stack); });
}

}  // namespace items
