#include "features/items/sale/rules/collective_sale_selector.h"

#include "features/items/inventory/rules/inventory_model.h"
#include "features/items/sale/rules/collective_sale_settings.h"
#include "puser/equipment.pb.h"

namespace items {

namespace {

ItemList ItemCandidates(const InventoryModel& inventory) {
  using enum InventoryCategory;
  ItemList candidates = inventory.Stacks(ConsumableItem);
  for (const auto tab : {NonConsumableItem, Box, Breeding})
    std::ranges::copy(inventory.SortedItems(tab), std::back_inserter(candidates));
  std::ranges::stable_sort(candidates, {}, [](const Item& item) { return item.master->rarityType; });
  return candidates;
}

StackedRuneList RuneCandidates(const InventoryModel& inventory) {
  StackedRuneList candidates = inventory.SortedRunes();
  SortKeys keys(candidates.size(), 3);
  for (const auto& stack : candidates) {
    uint64_t highestLevel = 0, levelSum = 0;
    for (const auto& rune : stack.runes) {
      highestLevel = std::max<uint64_t>(highestLevel, rune->User().level());
      levelSum += rune->User().level();
    }
    keys.Add(highestLevel, SortOrder::Ascending);
    keys.Add(levelSum, SortOrder::Ascending);
    keys.Add(stack.GetRune()->RarityType(), SortOrder::Ascending);
  }
  return keys.Sorted(std::move(candidates));
}

}  // namespace

CollectiveSaleSlots PickForCollectiveSale(const InventoryModel& inventory,
                                          const CollectiveSaleSettingRepository& settings) {
  CollectiveSaleSlots slots;
  for (const auto& item : ItemCandidates(inventory)) {
    if (settings.Picks(*item.master)) slots.push_back(CollectiveSaleSlot::CreateByItem(item));
  }
  if (settings.PicksStackedRunes()) {
    for (const auto& stack : RuneCandidates(inventory)) {
      if (auto slot = CollectiveSaleSlot::CreateByStackedRune(stack)) slots.push_back(std::move(*slot));
    }
  }
  std::erase_if(slots, [&](const auto& slot) { return !settings.PicksRarity(slot.rarity); });
  return slots;
}

}  // namespace items
