/*
 * Looks up items and elixirs and answers yes-or-no questions about them. An item's type decides
 * how its other fields are read: for boosts, sub_category is the id of a boost or of a boost
 * group, and for a RorizApItem the item's own id leads to a row in the housing tables.
 */
#include "master/queries/items.h"

#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/boosts.h"
#include "master/queries/housing.h"
#include "pmaster/item.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/roriz.pb.h"
#include "proto/enum_item.pb.h"

namespace master {

using namespace pmaster;

Rows<Item> ItemMaster::FindAll() { return MasterRepository::Get<Item>(); }
Rows<Item> ItemMaster::FindAllByType(uint32_t type) { return AllWith<&Item::type>(type); }
Rows<Item> ItemMaster::FindAllByTypeWithRank(uint32_t type, uint32_t rank) {
  return AllWith<&Item::type, &Item::rank>(type, rank);
}

Rows<Elixir> ElixirMaster::FindAll() { return MasterRepository::Get<Elixir>(); }
// Rows can share an elixir id and differ in rank, so it takes both values to pick one.
RowPtr<Elixir> ElixirMaster::FindByIdAndRank(uint32_t elixirId, uint32_t rank) {
  return FirstWith<&Elixir::id, &Elixir::rank>(elixirId, rank);
}
Rows<Elixir> ElixirMaster::FindAllById(uint32_t elixirId) { return AllWith<&Elixir::id>(elixirId); }

const std::string& ItemName(const Item& item) { return MasterUtil::GetText(item.text_name()); }

// In a boost group one boost for guild members is enough, and an empty group gives false. Items of
// other categories are rejected before any lookup.
bool IsBoostItemForGuildMember(const Item& item) {
  if (item.type() == proto::ItemCategory::Boost) return IsGuildMember(Find<pmaster::Boost>(item.sub_category()));
  if (item.type() != proto::ItemCategory::BoostGroup) return false;
  return std::ranges::any_of(BoostGroupMaster::FindAllById(item.sub_category()),
                             [](const auto* row) { return IsGuildMember(*row); });
}

// The row is looked up only for a RorizApItem. Other items, and those without a row, give false.
bool IsUseInfinite(const Item& item) {
  const auto row = item.type() == proto::ItemCategory::RorizApItem ? RorizApItemMaster::FindById(item.id()) : nullptr;
  return row && row->infinite_flag() == 1;
}

bool IsBox(uint32_t category) {
  return category == proto::ItemCategory::RandomBox || category == proto::ItemCategory::ChoiceBox ||
         category == proto::ItemCategory::NormalBox;
}
bool IsInvisibleInBag(uint32_t category) {
  return category == proto::ItemCategory::RorizApItem || category == proto::ItemCategory::RorizFurniture ||
         category == proto::ItemCategory::RorizItem || category == proto::ItemCategory::RiskDungeonChallenge;
}

}  // namespace master
