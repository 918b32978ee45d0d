/*
 * Works out how many boxes can be opened before a storage runs out of room. A random box gets a
 * yes or no for its whole reward group, while a choice box gets a limit for each reward, from free
 * slots and started stacks. Full storages are noted in a StorageOverflow that the caller owns;
 * marks are added there and not cleared. The batch plan stands apart: it cuts quantities to the
 * request limits and doesn't look at room.
 */
#include "features/items/inventory/rules/actions/box_open_limits.h"

#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "features/items/inventory/rules/item_inventory.h"
#include "features/items/inventory/rules/stacked_rune.h"
#include "master/look_up.h"
#include "master/queries/items.h"
#include "master/queries/rewards.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/reward.pb.h"
#include "pmaster/rune.pb.h"
#include "proto/enum_reward.pb.h"
#include "schema/each_row.h"

namespace items {

namespace {

using RewardKind = proto::RewardItemCategory;

// A box without rewards in the master data is logged and can't be opened. The overflow stays
// unmarked then, so no storage gets the blame.
bool HasRewardGroup(const Item& box) {
  const uint32_t groupId = box.master->row.reward_group_id();
  if (!master::RewardGroupMaster::FindAllById(groupId).empty()) return true;
  engine::LogError(engine::Format("Master reward_group(id={0}) not found.", groupId));
  return false;
}

// Runes share the bag with items. An item whose row isn't found counts as needing the bag.
bool GoesIntoBag(const pmaster::Reward& reward) {
  if (reward.target_type() != RewardKind::Item) return reward.target_type() == RewardKind::Rune;
  const auto item = master::Find<pmaster::Item>(reward.target_id());
  return !item || !master::IsInvisibleInBag(item->type());
}

}  // namespace

void StorageOverflow::MarkIfFull(const InventoryPossession& storage) {
  using Kind = InventoryPossession::Kind;
  // The choice below yields the flag itself, and `|=` keeps a mark that an earlier reward has set.
  const Kind kind = storage.GetKind();
  (kind == Kind::Bag ? bag : kind == Kind::Character ? character : accessory) |= storage.IsMax();
}

std::string StorageOverflow::Text() const {
  std::string text;
  const auto addLine = [&text](const std::string& line) { text += (text.empty() ? "" : "\n") + line; };
  if (bag) addLine(app::Term("CharacterTop/LabelOverflowBox"));
  if (character) addLine(app::Term("CharacterTop/LabelOverflowChara"));
  if (accessory) addLine(app::Term("CharacterTop/LabelOverflowAcce"));
  return text;
}

bool BoxOpenMaxQuantityProvider::IsContentReceivableRandomBox(const Item& box, StorageOverflow& overflow) const {
  if (!HasRewardGroup(box)) return false;
  // With no storage at its maximum, the rewards needn't be looked at.
  if (!storages.Bag().IsMax() && !storages.Character().IsMax() && !storages.Accessory().IsMax()) return true;
  // The walk goes on after the first full storage, so that the text can name all of them.
  schema::UseEach(master::RewardMaster::FindAllByGroupId(box.master->row.reward_group_id()), [&](const auto* reward) {
    if (GoesIntoBag(*reward)) overflow.MarkIfFull(storages.Bag());
    if (reward->target_type() == RewardKind::Equipment) overflow.MarkIfFull(StorageForEquipment(*reward));
  });
  // Marks from an earlier call count too, so pass an empty overflow for an answer about this box
  // alone.
  return !overflow.Any();
}

uint32_t BoxOpenMaxQuantityProvider::GetSelectionBox(const Item& box, const pmaster::Reward& reward,
                                                     StorageOverflow& overflow) const {
  // Relies on Avatar having the highest number of the categories handled here.
  if (reward.target_type() > RewardKind::Avatar) {
    engine::LogError(engine::Format("Undefined target_type {0}", reward.target_type()));
    return 0;
  }
  // Rewards that need neither the bag nor an equipment storage keep this limit.
  uint64_t room = maxQuantity;
  if (reward.target_type() == RewardKind::Equipment) {
    const InventoryPossession& storage = StorageForEquipment(reward);
    room = storage.Free();
    overflow.MarkIfFull(storage);
  }
  // Equipment doesn't go into the bag, so its room from above isn't replaced here.
  if (GoesIntoBag(reward)) {
    room = RoomInBag(reward);
    overflow.bag |= room == 0;
  }
  // With room for 350, a limit of 200 and 120 boxes in the stack, the result is 120. The minimum
  // is taken in 64 bits, before the cast could cut off a large room.
  return static_cast<uint32_t>(std::min<uint64_t>({room, maxQuantity, box.quantity}));
}

std::vector<SelectionItem> BoxOpenMaxQuantityProvider::CreateSelectionItemList(const Item& box,
                                                                               StorageOverflow& overflow) const {
  if (!HasRewardGroup(box)) return {};
  const uint32_t groupId = box.master->row.reward_group_id();
  return schema::MakeEach(master::RewardMaster::FindAllByGroupId(groupId), [&](const auto* reward) {
    const auto bonus = common::BonusFactory::CreateByRewardID(reward->id(), reward->seq_id(), groupId);
    return SelectionItem{groupId, reward, bonus, GetSelectionBox(box, *reward, overflow)};
  });
}

// The free slots, and what the last stack of the same thing lacks.
uint64_t BoxOpenMaxQuantityProvider::RoomInBag(const pmaster::Reward& reward) const {
  uint64_t stackLimit = 0, owned = 0;
  if (reward.target_type() == RewardKind::Item) {
    stackLimit = MasterItemRepository::Find(reward.target_id())->maxStackQuantity;
    for (const auto& stack : items.GetItemList()) owned += stack.master->id == reward.target_id() ? stack.quantity : 0;
  } else {
    // At least 1, since the limit is a divisor below.
    stackLimit = std::max(StackedRuneInventory::StackLimit(), 1u);
    for (const auto& stack : runes.GetStackedRuneList())
      owned += stack.Master().id() == reward.target_id() ? stack.Quantity() : 0;
  }
  // With stacks of 99, 3 free slots and 250 owned, this is 297 + (99 - 52) = 344. The outer
  // remainder matters when the last stack is full: 198 owned would otherwise add 99 instead of 0.
  return stackLimit * storages.Bag().Free() + (stackLimit - owned % stackLimit) % stackLimit;
}

const InventoryPossession& BoxOpenMaxQuantityProvider::StorageForEquipment(const pmaster::Reward& reward) const {
  const auto row = master::Find<pmaster::Equipment>(reward.target_id());
  return storages.StorageFor(row->equipment_category());
}

ItemList SetupBatchOpenData(const ItemList& boxes) {
  ItemList plan;
  uint32_t total = 0;
  // Each box is a copy, so cutting its quantity leaves the caller's list alone.
  for (Item box : boxes) {
    if (total == kMaxBoxSendApi) break;
    if (box.master->itemCategory == proto::ItemCategory::ChoiceBox) continue;
    // A stack of 500 gives 200. After 9900 boxes in total, the next stack gives at most 99, so the
    // total can't pass the batch limit and the test for equality above is enough.
    box.quantity = std::min({box.quantity, kMaxBoxOpenLimit, kMaxBoxSendApi - total});
    total += box.quantity;
    plan.push_back(box);
  }
  return plan;
}

}  // namespace items
