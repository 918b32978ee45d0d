/*
 * Turns the server's replies into lists of items and history lines, and sorts, filters and counts
 * them. The three Reset methods replace their part of the data and look up each item's master row,
 * so the stored items have a valid row and later code reads it without a check. Items keep the
 * order of the reply until Sort() is called, so a reset has to be followed by it. The sort order
 * itself lives in the save data.
 */
#include "features/guild/warehouse/rules/guild_warehouse.h"

#include <algorithm>

#include "app/save_data/save_data.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/item.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"

namespace guild {
namespace {

using app::SaveDataKey;

master::RowPtr<pmaster::Item> ItemOf(uint32_t id) {
  const auto item = master::Find<pmaster::Item>(id);
  // Returns null after the warning, and the callers skip the entry. One unknown item thus doesn't
  // spoil the rest of the list.
  if (!item) engine::LogWarning(engine::Format("The guild has an unknown item {0}.", id));
  return item;
}

uint32_t ValueOf(const WarehouseItem& entry, WarehouseSort::Key key) {
  if (key == WarehouseSort::Key::Quantity) return entry.quantity;
  return key == WarehouseSort::Key::Type ? entry.item->type() : entry.item->rarity();
}

}  // namespace

// ---- sorting

WarehouseSort WarehouseSort::Load() {
  const auto& saved = app::SaveData::Instance();
  // Without saved data the order is by rarity, highest first. The direction is stored as 0 or 1.
  return {saved.GetData(SaveDataKey::GuildWarehouseSortKey, Key::Rarity),
          saved.GetData(SaveDataKey::GuildWarehouseSortOrder, 0) != 0};
}

void WarehouseSort::Save() const {
  auto& saved = app::SaveData::Instance();
  saved.SetData(SaveDataKey::GuildWarehouseSortKey, key);
  saved.SetData(SaveDataKey::GuildWarehouseSortOrder, isAscending ? 1 : 0);
}

void WarehouseSort::Sort(WarehouseItems& items) const {
  // Stable, so items with equal values keep their order: rarities 3, 5, 3 become 5, 3, 3 with the
  // two 3s as before. Descending order uses > rather than a negated <, since equal items must not
  // compare as ordered.
  std::ranges::stable_sort(items, [this](const WarehouseItem& a, const WarehouseItem& b) {
    return isAscending ? ValueOf(a, key) < ValueOf(b, key) : ValueOf(a, key) > ValueOf(b, key);
  });
}

// ---- lists

bool IsExpendablesItemMaster(const pmaster::Item& item) {
  // Decides the tab: type 13 goes to Expendables, type 4 to Others.
  constexpr std::array<uint32_t, 5> kTypes = {1, 2, 3, 13, 17};
  return std::ranges::count(kTypes, item.type()) > 0;
}

common::Bonus ItemBonus(const pmaster::Item& item, uint32_t quantity) {
  return common::BonusFactory::Create(
      {.type = common::BonusType::Item, .id = item.id(), .quantity = quantity, .rarity = item.rarity()});
}

void GuildWarehouse::ResetResource(const proto::GuildDetail& guild) {
  auto& list = Items(WarehouseTab::SummonsItem);
  list.clear();
  for (const auto& each : guild.guild_items())
    if (const auto item = ItemOf(each.item_id())) list.push_back({item, each.quantity()});
}

void GuildWarehouse::ResetWarehouse(const proto::GuildWarehouseList& reply) {
  // Both lists are emptied before the loop, because the slots of one reply are spread over the
  // two.
  Items(WarehouseTab::Expendables).clear();
  Items(WarehouseTab::Others).clear();
  for (const auto& slot : reply.slots()) {
    if (const auto item = ItemOf(slot.item_id()))
      Items(IsExpendablesItemMaster(*item) ? WarehouseTab::Expendables : WarehouseTab::Others)
          .push_back({item, slot.quantity()});
  }
  presentCount = reply.present_count();
  presentLimit = reply.total_present_limit();
}

void GuildWarehouse::ResetHistory(const proto::GuildWarehouseHistoryList& reply) {
  using master::MasterUtil;
  history.clear();
  for (const auto& record : reply.histories()) {
    const auto item = ItemOf(record.item_id());
    if (!item) continue;
    // Any type other than Get counts as a reward. This also selects the last field: the receiver's
    // nickname, or else the reason text.
    const bool isReward = record.type() != proto::GuildWarehouseHistoryType::Get;
    history.push_back({isReward, record.created_at(), MasterUtil::GetText(item->text_name()), record.quantity(),
                       isReward ? record.reward_player_nickname() : MasterUtil::GetText(record.put_reason_text())});
  }
}

void GuildWarehouse::Sort(const WarehouseSort& sort) {
  for (auto& list : items) sort.Sort(list);
}

std::vector<WarehouseHistoryLine> GuildWarehouse::GetHistory(WarehouseTab tab) const {
  // Filters a copy, so the stored history stays complete for the other tabs.
  auto lines = history;
  if (tab != WarehouseTab::HistoryAll) {
    // For HistoryReward the right side is true, so lines that aren't rewards are erased. For
    // HistoryAcquisition it is false, and the rewards are erased.
    std::erase_if(lines, [=](const auto& line) { return line.isReward != (tab == WarehouseTab::HistoryReward); });
  }
  return lines;
}

size_t GuildWarehouse::UsedSlots() const {
  // Counts entries, not quantities: 2 expendables and 3 others use 5 slots, however large the
  // stacks. Tickets take no slot.
  return GetItems(WarehouseTab::Expendables).size() + GetItems(WarehouseTab::Others).size();
}

}  // namespace guild
