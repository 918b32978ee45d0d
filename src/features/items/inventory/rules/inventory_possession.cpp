#include "features/items/inventory/rules/inventory_possession.h"

#include <cmath>

#include "app/stored_data/table_changes.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/items/inventory/rules/master_item.h"
#include "features/items/inventory/rules/stacked_rune.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/equipment.h"
#include "master/queries/items.h"
#include "master/queries/missions.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/stored_data.pb.h"

namespace items {
namespace {

struct Storage {
  const char* slotLimitKey;
  const char* expansionCountKey;
  const char* expansionCostKey;
  uint32_t (puser::Player::*slots)() const;
};

const Storage& StorageOf(InventoryPossession::Kind kind) {
  static constexpr Storage kStorages[] = {
      {"inventory_slot_limit", "inventory_expansion_count", "inventory_expansion_cost",
       &puser::Player::inventory_slots},
      {"character_slot_limit", "character_expansion_count", "character_expansion_cost",
       &puser::Player::character_slots},
      {"accessory_slot_limit", "accessory_expansion_count", "accessory_expansion_cost",
       &puser::Player::accessory_slots},
  };
  return kStorages[static_cast<int>(kind)];
}

uint32_t ExtendVipBonus(const app::StoredContext& stored) {
  const auto vip = master::VipMaster::FindByCurrentRank(stored);
  return vip ? vip->itembox() : 0;
}

uint32_t CapacityOf(const app::StoredContext& stored, InventoryPossession::Kind kind) {
  const auto player = stored.Get<puser::Player>();
  return (player ? std::invoke(StorageOf(kind).slots, *player) : 0) + ExtendVipBonus(stored);
}

// In single precision, like the server.
int32_t StacksOf(uint32_t quantity, uint32_t stackLimit) {
  return static_cast<int32_t>(std::ceil(static_cast<float>(quantity) / static_cast<float>(std::max(stackLimit, 1u))));
}

}  // namespace

uint32_t InventoryPossession::Capacity() const { return CapacityOf(stored, kind); }

uint32_t InventoryPossession::Free() const { return std::max<int64_t>(int64_t{Capacity()} - Used(), 0); }

rx::Observable<uint32_t> InventoryPossession::ObserveCapacity() const {
  return stored.ObserveChangedStoredDataDelta<puser::Player>()
      .AsUnit()
      .Merge(stored.ObserveChangedStoredDataDelta<puser::Vip>().AsUnit())
      .StartWith({})
      .Select([&stored = stored, kind = kind](auto) { return CapacityOf(stored, kind); })
      .DistinctUntilChanged();
}

rx::Observable<int32_t> InventoryPossession::ObserveUnused() const {
  return ObserveCapacity().CombineLatest(ObserveUsed()).Select([](const auto& latest) {
    const auto [capacity, usedSlots] = latest;
    return static_cast<int32_t>(capacity) - usedSlots;
  });
}

rx::Observable<bool> InventoryPossession::ObserveMax() const {
  return ObserveUnused().Select([](int32_t unused) { return unused < 1; }).DistinctUntilChanged();
}

uint32_t InventoryPossession::SlotLimit() const {
  return master::MasterUtil::GetConstantValue<uint32_t>(StorageOf(kind).slotLimitKey) + ExtendVipBonus(stored);
}

uint32_t InventoryPossession::ExpansionCount() const {
  return master::MasterUtil::GetConstantValue<uint32_t>(StorageOf(kind).expansionCountKey);
}

uint32_t InventoryPossession::ExpansionCost() const {
  return master::MasterUtil::GetConstantValue<uint32_t>(StorageOf(kind).expansionCostKey);
}

LightweightInventory::LightweightInventory(const app::StoredContext& stored)
    : bag(stored, InventoryPossession::Kind::Bag),
      character(stored, InventoryPossession::Kind::Character),
      accessory(stored, InventoryPossession::Kind::Accessory) {
  FollowItems(stored);
  FollowRunes(stored);
  FollowEquipment(stored);
}

const InventoryPossession& LightweightInventory::StorageFor(uint32_t category) const {
  return master::IsAccessoryInventory(category) ? accessory : character;
}

void LightweightInventory::FollowItems(const app::StoredContext& stored) {
  subscriptions << app::ObserveTableChanges<proto::StoredItem>(stored).Subscribe([this](const auto& change) {
    if (change.replacesAll) items = {};
    for (const uint32_t id : change.removed) CountItem(id, 0);
    for (const auto& item : change.put) CountItem(item->item_id(), item->quantity());
    bag.used = items.slots + runeSlots;
    hasBoxItem = !items.boxIds.empty();
  });
}

// A delta doesn't say which stack a deleted rune was in, so runes are recounted.
void LightweightInventory::FollowRunes(const app::StoredContext& stored) {
  const uint32_t stackLimit = StackedRuneInventory::StackLimit();
  subscriptions << stored.ObserveStoredData<proto::StoredRune>().Subscribe([this, stackLimit](const auto& runes) {
    std::unordered_map<uint32_t, uint32_t> unequippedByMaster;
    for (const auto& [id, rune] : *runes) {
      if (!rune->is_equipped()) ++unequippedByMaster[rune->rune_id()];
    }
    runeSlots = 0;
    for (const auto& [id, count] : unequippedByMaster) runeSlots += StacksOf(count, stackLimit);
    bag.used = items.slots + runeSlots;
  });
}

void LightweightInventory::FollowEquipment(const app::StoredContext& stored) {
  subscriptions << app::ObserveTableChanges<proto::StoredEquipment>(stored).Subscribe([this](const auto& change) {
    if (change.replacesAll) equipments = {};
    for (const uint64_t id : change.removed) UncountEquipment(id);
    for (const auto& equipment : change.put) CountEquipment(*equipment);
    character.used = equipments.characters;
    accessory.used = equipments.accessories;
  });
}

void LightweightInventory::CountItem(uint32_t itemId, uint32_t quantity) {
  const auto row = master::Find<pmaster::Item>(itemId);
  if (!row) return engine::LogError(engine::Format("Item not found. item_id:{0}.", itemId));
  if (master::IsInvisibleInBag(row->type())) return;

  const int32_t slots = StacksOf(quantity, MaxStack(*row));
  items.slots += slots - items.slotsById[itemId];
  items.slotsById[itemId] = slots;
  if (quantity > 0 && master::IsBox(row->type()))
    items.boxIds.insert(itemId);
  else
    items.boxIds.erase(itemId);
}

void LightweightInventory::CountEquipment(const puser::Equipment& equipment) {
  const auto row = master::Find<pmaster::Equipment>(equipment.equipment_id());
  const uint32_t category = row ? row->equipment_category() : 0;
  // Updates of owned pieces arrive as additions too.
  if (equipments.categoryById.emplace(equipment.id(), category).second) equipments.Add(category, 1);
}

void LightweightInventory::UncountEquipment(uint64_t id) {
  const auto counted = equipments.categoryById.extract(id);
  if (!counted) return engine::LogError(engine::Format("Not exists equipment was removed. id:{0}.", id));
  equipments.Add(counted.mapped(), -1);
}

void LightweightInventory::EquipmentCounts::Add(uint32_t category, int32_t count) {
  if (master::IsCharacterInventory(category))
    characters += count;
  else if (master::IsAccessoryInventory(category))
    accessories += count;
  else
    engine::LogError(engine::Format("Invalid equipment category {0}.", category));
}

}  // namespace items
