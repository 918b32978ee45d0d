/*
 * Builds the tabs in a fixed order and keeps the number on each one current. Each tab's node is
 * subscribed to its stock and then handed to the tab group with the others, so later changes reach
 * the tab through the shared node.
 */
#include "features/items/inventory/screen/inventory_category_selection_presenter.h"

#include "app/text/localized_format_string.h"
#include "features/items/inventory/rules/inventory_model.h"

namespace items {

std::string InventoryTabLabel(InventoryCategory tab) {
  switch (tab) {
    case InventoryCategory::Breeding:
      return app::Term("CharacterTop/TabLabelCultivate");
    case InventoryCategory::Box:
      return app::Term("CharacterTop/TabLabelBox");
    case InventoryCategory::ConsumableItem:
      return app::Term("CharacterTop/TabLabelExpendable");
    case InventoryCategory::StackedRune:
      return app::Term("CharacterTop/TabLabelRune");
    // Of the five tabs built below, only NonConsumableItem ends up here.
    default:
      return app::Term("CharacterTop/TabLabelOther");
  }
}

InventoryCategorySelectionPresenter::InventoryCategorySelectionPresenter(ui::TabButtonGroup& view,
                                                                         const InventoryModel& inventory)
    : tabs(view) {
  using enum InventoryCategory;
  std::vector<ui::TabNodePtr> nodes;
  for (const auto tab : {Breeding, Box, ConsumableItem, NonConsumableItem, StackedRune}) {
    const auto node = nodes.emplace_back(tabs.CreateTabNode(tab, InventoryTabLabel(tab)));
    // Runes are counted after stacking, so 200 loose runes of one kind with a limit of 99 count as
    // 3.
    const auto stacks = tab == StackedRune ? inventory.StackedRunes().ObserveStackedRuneQuantity()
                                           : inventory.Items().ObserveInventoryOccupiedQuantity(tab);
    subscriptions << stacks.Subscribe([node, tab](int count) {
      node->quantity = static_cast<uint32_t>(count);
      // Three boxes give a badge and none removes it; other tabs never get one.
      node->isShowBadge = tab == Box && count > 0;
    });
  }
  tabs.Setup(nodes);
}

}  // namespace items
