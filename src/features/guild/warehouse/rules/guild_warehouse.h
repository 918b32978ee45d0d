// What the player's guild stores, and what has come in and gone out.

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
// By category.
enum class WarehouseTab { Expendables, Others, SummonsItem, HistoryAll, HistoryReward, HistoryAcquisition };
inline constexpr size_t kWarehouseTabs = 6;

struct WarehouseItem {
  master::RowPtr<pmaster::Item> item;
  uint32_t quantity = 0;
};
using WarehouseItems = std::vector<WarehouseItem>;

struct WarehouseHistoryLine {
  bool isReward = false;  // handed to a member
  std::string createdAt, itemName;
  uint32_t quantity = 0;
  std::string objectName;  // who received it, or where it came from
};

// The player's choice for all lists of items. The device remembers it.
struct WarehouseSort {
  enum class Key { Rarity, Type, Quantity };

  static WarehouseSort Load();
  void Save() const;
  void Sort(WarehouseItems& items) const;

  Key key = Key::Rarity;
  bool isAscending = false;
};

bool IsExpendablesItemMaster(const pmaster::Item& item);
common::Bonus ItemBonus(const pmaster::Item& item, uint32_t quantity);  // for its icon

// Items that the master data lacks are left out.
class GuildWarehouse {
 public:
  void ResetResource(const proto::GuildDetail& guild);
  void ResetWarehouse(const proto::GuildWarehouseList& reply);
  void ResetHistory(const proto::GuildWarehouseHistoryList& reply);
  void Sort(const WarehouseSort& sort);

  const WarehouseItems& GetItems(WarehouseTab tab) const { return items[static_cast<size_t>(tab)]; }
  std::vector<WarehouseHistoryLine> GetHistory(WarehouseTab tab) const;

  size_t UsedSlots() const;
  uint32_t PresentCount() const { return presentCount; }  // that the guild has made
  uint32_t PresentLimit() const { return presentLimit; }
  uint32_t RemainingPresents() const { return presentLimit - std::min(presentCount, presentLimit); }

 private:
  WarehouseItems& Items(WarehouseTab tab) { return items[static_cast<size_t>(tab)]; }

  std::array<WarehouseItems, 3> items;  // of the tabs before the history
  std::vector<WarehouseHistoryLine> history;
  uint32_t presentCount = 0, presentLimit = 0;
};

}  // namespace guild
