// How full the player's three storages are. Item and equipment counts follow the deltas of the stored data.
//
//   const LightweightInventory inventory(stored);
//   if (inventory.Character().IsMax()) …

#pragma once

#include <unordered_map>
#include <unordered_set>

#include "engine/rx/property.h"

namespace app {
class StoredContext;
}  // namespace app
namespace puser {
class Equipment;
}  // namespace puser

namespace items {

class InventoryPossession {
 public:
  enum class Kind {
    Bag,        // items and unequipped runes, by the stack
    Character,  // weapons, armours, stylish heads and bodies
    Accessory,  // accessories, stylish weapons and devices
  };

  InventoryPossession(const app::StoredContext& stored, Kind kind) : stored(stored), kind(kind) {}

  Kind GetKind() const { return kind; }
  uint32_t Capacity() const;  // with the VIP bonus
  int32_t Used() const { return used.Value(); }
  uint32_t Free() const;  // 0 when it is overfull
  bool IsMax() const { return Free() == 0; }

  // The value now, then each change.
  rx::Observable<uint32_t> ObserveCapacity() const;
  rx::Observable<int32_t> ObserveUsed() const { return used; }
  rx::Observable<int32_t> ObserveUnused() const;  // negative when it is overfull
  rx::Observable<bool> ObserveMax() const;

  uint32_t SlotLimit() const;       // the highest capacity that expansions reach, with the VIP bonus
  uint32_t ExpansionCount() const;  // slots for each step
  uint32_t ExpansionCost() const;   // red orbs for each step

 private:
  friend class LightweightInventory;

  const app::StoredContext& stored;
  const Kind kind;
  rx::ReactiveProperty<int32_t> used;
};

class LightweightInventory {
 public:
  explicit LightweightInventory(const app::StoredContext& stored);

  const InventoryPossession& Bag() const { return bag; }
  const InventoryPossession& Character() const { return character; }
  const InventoryPossession& Accessory() const { return accessory; }
  // The one for pieces of this equipment category.
  const InventoryPossession& StorageFor(uint32_t category) const;

  rx::Observable<bool> ObserveHasBoxItem() const { return hasBoxItem; }

 private:
  void FollowItems(const app::StoredContext& stored);
  void FollowRunes(const app::StoredContext& stored);
  void FollowEquipment(const app::StoredContext& stored);
  void CountItem(uint32_t itemId, uint32_t quantity);
  void CountEquipment(const puser::Equipment& equipment);
  void UncountEquipment(uint64_t id);

  InventoryPossession bag, character, accessory;
  rx::ReactiveProperty<bool> hasBoxItem;

  struct ItemCounts {
    std::unordered_map<uint32_t, int32_t> slotsById;
    std::unordered_set<uint32_t> boxIds;
    int32_t slots = 0;
  } items;
  int32_t runeSlots = 0;
  struct EquipmentCounts {
    std::unordered_map<uint64_t, uint32_t> categoryById;
    int32_t characters = 0, accessories = 0;

    void Add(uint32_t category, int32_t count);
  } equipments;

  rx::CompositeDisposable subscriptions;
};

}  // namespace items
