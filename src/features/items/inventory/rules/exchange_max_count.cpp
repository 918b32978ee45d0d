/*
 * Starts from the room for the single result and lowers the count by each material and by the
 * exchanges left. A message is set only when the room allows no exchange; a lack of materials
 * gives 0 without one.
 */
#include "features/items/inventory/rules/exchange_max_count.h"

#include "app/stored_data/owned_quantity.h"
#include "app/text/localized_format_string.h"
#include "engine/errors.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "features/items/inventory/rules/master_item.h"
#include "master/queries/items.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"

namespace items {
namespace {

// Stands for "no storage limits this", and gives way to any smaller bound.
constexpr uint32_t kNoBound = std::numeric_limits<uint32_t>::max();

// A zero divisor gives 0, so a material with a requirement of zero brings the count to 0.
uint64_t TimesIn(uint64_t available, uint32_t each) { return each == 0 ? 0 : available / each; }

}  // namespace

MaxCount ExchangeMaxCountProvider::CalcMaxCount(const common::Exchange& exchange) const {
  if (exchange.ResultList().size() != 1)
    throw engine::ArgumentError("Only supported for ResultList.Count == 1.", "exchange");
  // With room for 40, 90 of a material at 4 each and 10 exchanges left, the count goes from 40 to
  // 22 to 10.
  MaxCount max = CalcByInventoryCapacity(exchange.ResultList().front());
  for (const auto& material : exchange.MaterialList())
    max.count = std::min<uint64_t>(max.count, TimesIn(material.OwnQuantity(), material.RequirementQuantity()));
  if (!exchange.IsUnlimitedExchange()) max.count = std::min(max.count, exchange.RemainingCount());
  return max;
}

MaxCount ExchangeMaxCountProvider::CalcByInventoryCapacity(const common::Bonus& reward) const {
  if (reward.equipment) return CalcForEquipment(reward);
  if (reward.item) return CalcForItem(reward);
  return {kNoBound};
}

MaxCount ExchangeMaxCountProvider::CalcForEquipment(const common::Bonus& reward) const {
  const InventoryPossession& storage = inventory.StorageFor(reward.equipment->equipment_category());
  // With 5 free slots and 2 pieces for each exchange, the count is 2. With 1 free slot not even
  // one exchange fits, and the message is given instead.
  if (reward.quantity <= storage.Free()) return {static_cast<uint32_t>(TimesIn(storage.Free(), reward.quantity))};
  return {0, storage.GetKind() == InventoryPossession::Kind::Accessory ? app::Term("CharacterTop/LabelOverflowAcce")
                                                                       : app::Term("CharacterTop/LabelOverflowChara")};
}

MaxCount ExchangeMaxCountProvider::CalcForItem(const common::Bonus& reward) const {
  if (master::IsInvisibleInBag(reward.item->type())) return {kNoBound};  // such as furniture
  const uint64_t maxStack = MaxStack(*reward.item);
  uint64_t count = TimesIn(maxStack * inventory.Bag().Free(), reward.quantity);
  // The room in a started stack is added in items, not in exchanges.
  const uint64_t started = app::GetItemQuantity(stored, proto::RewardItemCategory::Item, reward.id) % maxStack;
  // With stacks of 99 and 120 owned, the started stack holds 21 and lacks 78. Nothing is added if
  // all stacks are full or none is owned.
  if (started != 0) count += maxStack - started;

  if (count == 0) return {0, app::Term("CharacterTop/LabelOverflowBox")};
  // Limited before the cast, which would otherwise wrap a large count to a small one.
  return {static_cast<uint32_t>(std::min<uint64_t>(count, kNoBound))};
}

}  // namespace items
