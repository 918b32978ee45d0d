// How many boxes the client offers to open, by the room that their contents need. The server has the last word.

#pragma once

#include "features/common/rewards/rules/bonus.h"
#include "features/items/inventory/rules/item.h"

namespace pmaster {
class Reward;
}

namespace items {

class InventoryPossession;
class ItemInventory;
class LightweightInventory;
class StackedRuneInventory;

constexpr uint32_t kMaxBoxOpenLimit = 200;  // of one stack at once
constexpr uint32_t kMaxBoxSendApi = 9999;   // in one batch

// One reward of a choice box.
struct SelectionItem {
  uint32_t rewardGroupId;
  const pmaster::Reward* reward;
  common::Bonus bonus;   // the same as screens show it
  uint32_t maxQuantity;  // how many boxes may be opened for it
};

// The storages that are too full.
struct StorageOverflow {
  bool bag = false, character = false, accessory = false;

  void MarkIfFull(const InventoryPossession& storage);
  bool Any() const { return bag || character || accessory; }
  std::string Text() const;  // a line for each
  bool operator==(const StorageOverflow&) const = default;
};

class BoxOpenMaxQuantityProvider {
 public:
  // `maxQuantity` limits the choice boxes of one request.
  BoxOpenMaxQuantityProvider(uint32_t maxQuantity, const LightweightInventory& storages, const ItemInventory& items,
                             const StackedRuneInventory& runes)
      : maxQuantity(maxQuantity), storages(storages), items(items), runes(runes) {}

  // Whether everything that the box may give still fits. All three mark what is full in `overflow`.
  bool IsContentReceivableRandomBox(const Item& box, StorageOverflow& overflow) const;
  uint32_t GetSelectionBox(const Item& box, const pmaster::Reward& reward, StorageOverflow& overflow) const;
  // Without rewards that this client can't show.
  std::vector<SelectionItem> CreateSelectionItemList(const Item& box, StorageOverflow& overflow) const;

 private:
  uint64_t RoomInBag(const pmaster::Reward& reward) const;
  const InventoryPossession& StorageForEquipment(const pmaster::Reward& reward) const;

  const uint32_t maxQuantity;
  const LightweightInventory& storages;
  const ItemInventory& items;
  const StackedRuneInventory& runes;
};

// The boxes that "open all" opens, each with the quantity to open. Choice boxes are left out.
ItemList SetupBatchOpenData(const ItemList& boxes);

}  // namespace items
