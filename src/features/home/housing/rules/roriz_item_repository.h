// The housing items of the player, and how many of them are placed. It is cheap to create, and reads the current stored
// data on each call.

#pragma once

#include "engine/rx/observable.h"
#include "features/home/housing/rules/roriz_areas.h"

namespace pmaster {
class Item;
}  // namespace pmaster

namespace home {

// Returns the FurnitureType or SummonItemSize of an item; 0 for other items.
uint32_t HousingTypeOf(const pmaster::Item& item);

// An entry in the list of items for a place.
struct RorizSelectUseItemData {
  const pmaster::Item* item;
  uint32_t type;   // the area or slot; 0 for a light
  bool isSetting;  // whether the item is in this place now
  uint32_t quantity;
};

class RorizItemRepository {
 public:
  struct Data {
    uint32_t GetQuantityFree() const { return haveQuantity - std::min(settingQuantity, haveQuantity); }

    const pmaster::Item* item;
    int type;  // a FurnitureType or SummonItemSize
    uint32_t haveQuantity, settingQuantity;
  };

  explicit RorizItemRepository(const app::StoredContext& stored) : stored(stored) {}

  // `category` is RorizApItem, RorizFurniture or RorizItem. Sorted by item id.
  std::vector<Data> GetList(proto::ItemCategory::Enum category) const;
  // The three functions tell whether the player has a matching item that isn't placed.
  bool IsHaveLight() const;
  bool IsHaveSummonItem(SummonItemSize size) const;
  bool IsHaveInterior(RorizInteriorAreaType area) const;

  uint32_t PlacedCount(SummonItemSize size) const;
  // Returns false if the limit for this size is reached, unless the slot's item is replaced.
  bool CanSetSummonItem(RorizSummonItemType slot) const;

  // Returns the items that fit the area or slot `type`, followed by the current one. Throws ArgumentError for
  // categories that aren't housing items.
  std::vector<RorizSelectUseItemData> CreateItemList(proto::ItemCategory::Enum category, uint32_t type) const;

  // Emits after each change of the stored data.
  rx::Observable<rx::Unit> ObserveUpdate() const;

 private:
  std::vector<uint32_t> PlacedItemIds() const;
  std::vector<RorizSelectUseItemData> CreateApItemList() const;

  const app::StoredContext& stored;
};

}  // namespace home
