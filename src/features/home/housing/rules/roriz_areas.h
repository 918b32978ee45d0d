// The places of a room: areas for interiors, and slots for summon items, the furniture that attracts visitors.

#pragma once

#include <span>
#include <vector>

#include "app/stored_data/housing_queries.h"
#include "proto/enum_item.pb.h"
#include "proto/enum_reward.pb.h"
#include "puser/roriz.pb.h"

namespace home {

using app::RorizInteriorAreaType;
using FurnitureType = proto::RorizFurnitureType::Enum;
using SummonItemSize = proto::RorizItemType::Enum;

// ---- interiors
struct InteriorArea {
  RorizInteriorAreaType type;
  const char* anchor;  // the name of its object in the room's layout
};
// All 15 areas, in the order of puser::RorizFurnitureSetting.
std::span<const InteriorArea> InteriorAreas();

FurnitureType ConvertType(RorizInteriorAreaType area);
bool EnableSetting(RorizInteriorAreaType area, FurnitureType type);
// Only small wall items can be removed without a replacement.
bool IsRemovable(RorizInteriorAreaType area);

// Returns an empty setting if nothing is stored.
puser::RorizFurnitureSetting StoredFurnitureSetting(const app::StoredContext& stored);
puser::RorizFurnitureSetting PresetFurnitureSetting(uint32_t presetId);
// Returns the interiors that the room shows. During an April Fools' event these are the event's for all rooms.
puser::RorizFurnitureSetting RorizInteriorSettings(const puser::RorizFurnitureSetting& setting);

// ---- summon items. A slot is the id of a pmaster::RorizItemArea
using RorizSummonItemType = uint32_t;

// All slots, in the order in which their new visitors are introduced.
std::span<const RorizSummonItemType> SummonItemSlots();
SummonItemSize SizeOfSlot(RorizSummonItemType slot);
// Returns the slots that must be empty when this one is used.
std::vector<RorizSummonItemType> ConflictingSlots(RorizSummonItemType slot);
// Returns how many items of this size can be placed.
uint32_t SummonItemLimit(SummonItemSize size);

// Returns the player's placed summon items.
std::vector<puser::RorizItemArea> StoredItemAreas(const app::StoredContext& stored);

// A visit at one of an item's three positions.
struct RorizVisit {
  int position;  // 1 to 3
  uint32_t lineupId;
  bool isReceived;  // whether the player has received the visitor's gift
  std::string returnAt;
};
std::vector<RorizVisit> VisitsOf(const puser::RorizItemArea& area);

}  // namespace home
