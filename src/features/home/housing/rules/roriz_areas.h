// The places of a room: areas for interiors, slots for summon items (the furniture that draws visitors), and what fits
// where.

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
  const char* anchor;  // its name in the room's layout
};
// The 15 that rooms have, in the order of puser::RorizFurnitureSetting.
std::span<const InteriorArea> InteriorAreas();

FurnitureType ConvertType(RorizInteriorAreaType area);
bool EnableSetting(RorizInteriorAreaType area, FurnitureType type);
// Only what hangs on a wall may be taken away without a replacement.
bool IsRemovable(RorizInteriorAreaType area);

// Empty without a record.
puser::RorizFurnitureSetting StoredFurnitureSetting(const app::StoredContext& stored);
puser::RorizFurnitureSetting PresetFurnitureSetting(uint32_t presetId);
// What a room shows: during an April Fools' event every room has the event's preset.
puser::RorizFurnitureSetting RorizInteriorSettings(const puser::RorizFurnitureSetting& setting);

// ---- summon items. A slot is the id of a pmaster::RorizItemArea
using RorizSummonItemType = uint32_t;

// All slots, in the order in which new visitors are presented.
std::span<const RorizSummonItemType> SummonItemSlots();
SummonItemSize SizeOfSlot(RorizSummonItemType slot);
// Those that are cleared when this one is filled.
std::vector<RorizSummonItemType> ConflictingSlots(RorizSummonItemType slot);
// How many of a size may be placed.
uint32_t SummonItemLimit(SummonItemSize size);

// The player's placements.
std::vector<puser::RorizItemArea> StoredItemAreas(const app::StoredContext& stored);

// One of the three visitor positions of a placed item.
struct RorizVisit {
  int position;  // 1 to 3
  uint32_t lineupId;
  bool isReceived;  // its thanks
  std::string returnAt;
};
std::vector<RorizVisit> VisitsOf(const puser::RorizItemArea& area);

}  // namespace home
