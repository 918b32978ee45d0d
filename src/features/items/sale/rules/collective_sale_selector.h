// The automatic pick of a collective sale.

#pragma once

#include "features/items/sale/rules/collective_sale_slot.h"

namespace items {

class CollectiveSaleSettingRepository;
class InventoryModel;

// The cheapest to part with come first: items by rarity, then rune stacks by level and rarity.
CollectiveSaleSlots PickForCollectiveSale(const InventoryModel& inventory,
                                          const CollectiveSaleSettingRepository& settings);

}  // namespace items
