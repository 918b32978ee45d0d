// The housing items that the player holds, and how many of them are placed. A cheap value that reads the stored data
// when asked.

#pragma once

#include "engine/rx/observable.h"
#include "features/home/housing/rules/roriz_areas.h"

namespace pmaster {
class Item;
}  // namespace pmaster

namespace home {

// The FurnitureType or SummonItemSize of an item; 0 for any other.
uint32_t HousingTypeOf(const pmaster::Item& item);

// An entry of the list of what can be put somewhere.
struct RorizSelectUseItemData {
  const pmaster::Item* item;
  uint32_t type;   // the area or slot; 0 for a light
  bool isSetting;  // it is what is there now
  uint32_t quantity;
};

class RorizItemRepository {
 public:
  struct Data {
    uint32_t GetQuantityFree() const { return haveQuantity - std::min(settingQuantity, haveQuantity); }

    const pmaster::Item* item;
    int type;  // its FurnitureType or SummonItemSize
    uint32_t haveQuantity, settingQuantity;
  };

  explicit RorizItemRepository(const app::StoredContext& stored) : stored(stored) {}

  // Of RorizFurniture or RorizItem, by item id.
  std::vector<Data> GetList(proto::ItemCategory::Enum category) const;
  // Whether a piece that fits is free.
  bool IsHaveSummonItem(SummonItemSize size) const;
  bool IsHaveInterior(RorizInteriorAreaType area) const;

  uint32_t PlacedCount(SummonItemSize size) const;
  // At the limit of its size an item can only replace another.
  bool CanSetSummonItem(RorizSummonItemType slot) const;

  // What fits the area or slot `type`, then what is there now. Throws ArgumentError for what is no housing category.
  std::vector<RorizSelectUseItemData> CreateItemList(proto::ItemCategory::Enum category, uint32_t type) const;

  // After each change of the stored data.
  rx::Observable<rx::Unit> ObserveUpdate() const;

 private:
  std::vector<uint32_t> PlacedItemIds() const;
  std::vector<RorizSelectUseItemData> CreateApItemList() const;

  const app::StoredContext& stored;
};

}  // namespace home
