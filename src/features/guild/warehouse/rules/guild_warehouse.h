// The items of the guild's warehouse, and its history.

#pragma once

#include <array>
#include <string>
#include <vector>

#include "features/common/rewards/rules/bonus.h"
#include "master/master_data.h"

namespace pmaster {
class Item;
}
namespace proto {
class GuildDetail;
class GuildWarehouseHistoryList;
class GuildWarehouseList;
}  // namespace proto

namespace guild {

enum class WarehouseCategory { Warehouse, Resource, History };
// The tabs of all categories, in order.
enum class WarehouseTab { Expendables, Others, SummonsItem, HistoryAll, HistoryReward, HistoryAcquisition };
inline constexpr size_t kWarehouseTabs = 6;

struct WarehouseItem {
  master::RowPtr<pmaster::Item> item;
  uint32_t quantity = 0;
};
using WarehouseItems = std::vector<WarehouseItem>;

struct WarehouseHistoryLine {
  bool isReward = false;  // given to a member
  std::string createdAt, itemName;
  uint32_t quantity = 0;
  std::string objectName;  // the receiver, or the source of the item
};

// The order of all item lists, saved on the device.
struct WarehouseSort {
  enum class Key { Rarity, Type, Quantity };

  static WarehouseSort Load();
  void Save() const;
  void Sort(WarehouseItems& items) const;

  Key key = Key::Rarity;
  bool isAscending = false;
};

bool IsExpendablesItemMaster(const pmaster::Item& item);
common::Bonus ItemBonus(const pmaster::Item& item, uint32_t quantity);  // for the item's icon

// Items without a master row are left out.
class GuildWarehouse {
 public:
  void ResetResource(const proto::GuildDetail& guild);
  void ResetWarehouse(const proto::GuildWarehouseList& reply);
  void ResetHistory(const proto::GuildWarehouseHistoryList& reply);
  void Sort(const WarehouseSort& sort);

  const WarehouseItems& GetItems(WarehouseTab tab) const { return items[static_cast<size_t>(tab)]; }
  std::vector<WarehouseHistoryLine> GetHistory(WarehouseTab tab) const;

  size_t UsedSlots() const;
  uint32_t PresentCount() const { return presentCount; }  // given by the guild this week
  uint32_t PresentLimit() const { return presentLimit; }
  uint32_t RemainingPresents() const { return presentLimit - std::min(presentCount, presentLimit); }

 private:
  WarehouseItems& Items(WarehouseTab tab) { return items[static_cast<size_t>(tab)]; }

  std::array<WarehouseItems, 3> items;  // by WarehouseTab, without the history
  std::vector<WarehouseHistoryLine> history;
  uint32_t presentCount = 0, presentLimit = 0;
};

}  // namespace guild
