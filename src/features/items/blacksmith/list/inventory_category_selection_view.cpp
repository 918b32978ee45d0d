#include "features/items/blacksmith/list/inventory_category_selection_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "ui/tabs/tab_button_view.h"

namespace items {
namespace {

using app::Term;

struct CategoryTab {
  InventoryCategory category;
  app::LocalizedFormatString name;
};

std::span<const CategoryTab> CategoryTabs() {
  using enum InventoryCategory;
  static const CategoryTab tabs[] = {
      {Weapon, Term("EquipmentFront")},
      {Armor, Term("EquipmentRear")},
      {Accessory1, Term("EquipmentAccessory1")},
      {Accessory2, Term("EquipmentAccessory2")},
      {ReinforcedMaterial, Term("Blacksmith/Material")},
      {StackedRune, Term("Rune")},
      {RuneMaterial, Term("Blacksmith/Material")},
      {Inheritance, Term("Blacksmith/Inheritance")},
  };
  return tabs;
}

}  // namespace

void BlacksmithInventoryCategorySelectionView::Show(std::span<const InventoryCategory> offered,
                                                    InventoryCategory selected) {
  if (nodes.empty()) AddTabs();
  for (const auto& [category, node] : nodes)
    upperTabButtonGroup->FindView(node)->Object().SetActive(std::ranges::count(offered, category) > 0);
  upperTabButtonGroup->SelectNode(nodes.at(selected), false);
}

void BlacksmithInventoryCategorySelectionView::AddTabs() {
  for (const CategoryTab& tab : CategoryTabs()) {
    const auto node = std::make_shared<ui::TabButtonGroupNode>(tab.name);
    subscriptions << node->onSelect.Subscribe([this, &tab](auto) { selections.OnNext(tab.category); });
    upperTabButtonGroup->AddNode(node);
    nodes[tab.category] = node;
  }
}

std::string BlacksmithInventoryCategorySelectionView::EmptyMessage(InventoryCategory category) {
  if (category == InventoryCategory::Inheritance) return Term("Blacksmith/EmptyInheritanceListMessage");
  const std::string name = std::ranges::find(CategoryTabs(), category, &CategoryTab::category)->name;
  const bool isCharacter = category == InventoryCategory::Weapon || category == InventoryCategory::Armor;
  return isCharacter ? Term("Blacksmith/EmptyCharacterListMessage", name)
                     : Term("Blacksmith/EmptyEquipmentListMessage", name);
}

}  // namespace items
