// The automatic pick of a collective sale.

#pragma once

#include "features/items/sale/rules/collective_sale_slot.h"

namespace items {

class CollectiveSaleSettingRepository;
class InventoryModel;

// Items by rarity, then rune stacks by level and rarity, the lowest first.
CollectiveSaleSlots PickForCollectiveSale(const InventoryModel& inventory,
                                          const CollectiveSaleSettingRepository& settings);

}  // namespace items
