#include "features/items/sale/rules/collective_sale_slot.h"

#include <algorithm>

#include "features/items/equipment/rules/rune_extensions.h"
#include "pmaster/item.pb.h"
#include "pmaster/rune.pb.h"

namespace items {

std::optional<StackedRune> SellableRunes(const StackedRune& stack) {
  StackedRune sellable = stack;
  std::erase_if(sellable.runes, [](const RunePtr& rune) { return rune->IsProtected() || rune->IsEquipped(); });
  if (sellable.runes.empty() || stack.Master().sell_price() == 0) return std::nullopt;
  SortLowestLevelsFirst(sellable.runes);
  return sellable;
}

CollectiveSaleSlot CollectiveSaleSlot::CreateByItem(const Item& item) {
  return {.item = item,
          .price = uint64_t{item.quantity} * item.master->row.sell_price(),
          .rarity = item.master->rarityType};
}

std::optional<CollectiveSaleSlot> CollectiveSaleSlot::CreateByStackedRune(const StackedRune& stack) {
  const auto sellable = SellableRunes(stack);
  if (!sellable) return std::nullopt;
  return CollectiveSaleSlot{.runes = sellable,
                            .price = uint64_t{sellable->Quantity()} * stack.Master().sell_price(),
                            .rarity = stack.GetRune()->RarityType()};
}

bool CollectiveSaleSlot::IsSameAs(const CollectiveSaleSlot& other) const {
  if (item && other.item) return item->master == other.item->master && item->stackIndex == other.item->stackIndex;
  if (!runes || !other.runes || &runes->Master() != &other.runes->Master()) return false;
  return std::ranges::find_first_of(runes->runes, other.runes->runes, [](const RunePtr& a, const RunePtr& b) {
           return &*a == &*b;
         }) != runes->runes.end();
}

bool CollectiveSaleSlot::IsWarningTarget() const {
  using Category = proto::ItemCategory;
  constexpr Category::Enum kRareMaterials[] = {
      Category::EquipmentEvolutionMaterial,   Category::EquipmentLimitBreakMaterial,
      Category::EquipmentEnhancementMaterial, Category::EquipmentEnhancementBoostMaterial,
      Category::WeaponSkillLevelMaterial,     Category::EquipmentLimitBreakMaterialEvent,
  };
  if (!item) return false;
  return item->master->row.event_id() != 0 || std::ranges::count(kRareMaterials, item->master->itemCategory) > 0;
}

std::string CollectiveSaleSlot::Name() const {
  return item ? item->master->name : RuneExtensions::GetName(runes->Master());
}

}  // namespace items
