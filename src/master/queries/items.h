// Queries on items and elixirs.

#pragma once

#include <string>

#include "master/master_data.h"

namespace pmaster {
class Elixir;
class Item;
}  // namespace pmaster

namespace master {

struct ItemMaster {
  static Rows<pmaster::Item> FindAll();
  static Rows<pmaster::Item> FindAllByType(uint32_t type);  // a proto::ItemCategory::Enum
  static Rows<pmaster::Item> FindAllByTypeWithRank(uint32_t type, uint32_t rank);
};

struct ElixirMaster {
  static Rows<pmaster::Elixir> FindAll();
  static RowPtr<pmaster::Elixir> FindByIdAndRank(uint32_t elixirId, uint32_t rank);
  static Rows<pmaster::Elixir> FindAllById(uint32_t elixirId);
};

const std::string& ItemName(const pmaster::Item& item);
// Tells whether the item's boost applies to all members of the player's guild.
bool IsBoostItemForGuildMember(const pmaster::Item& item);
// Tells whether the item isn't used up when it is put into the player's room.
bool IsUseInfinite(const pmaster::Item& item);

// ---- Item categories: `category` is a proto::ItemCategory::Enum.

bool IsBox(uint32_t category);
// True for categories that have their own lists, so that the bag hides them.
bool IsInvisibleInBag(uint32_t category);

}  // namespace master
