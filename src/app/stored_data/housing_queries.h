// Queries on the furniture in the player's room.

#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "app/stored_data/stored_table.h"

namespace puser {
class RorizAp;
class RorizFurnitureSetting;
}  // namespace puser

namespace app {

class StoredContext;

// The places for interiors. Rooms support the walls, the floors and the table; corners and further places aren't built.
enum class RorizInteriorAreaType {
  WallPaper = 0,
  FloorBoard,
  TableSet,
  Corner_1,
  Corner_2,
  Floor_1,
  Floor_2,
  Floor_3,
  Floor_4,
  Floor_5,
  Floor_6,
  SpecialFloor,
  WallMedium_1,
  WallMedium_2,
  WallMedium_3,
  WallMedium_4,
  WallMedium_5,
  WallSmall_1,
  WallSmall_2,
  WallSmall_3,
  WallSmall_4,
  WallSmall_5,
  WallSmall_6,
  WallSmall_7,
  WallSmall_8,
  WallSmall_9,
  WallSmall_10,
  WallSmall_11,
  WallSmall_12,
  WallSmall_13,
};

// Gets or sets the interior in a place; 0 if it is empty. Both throw InvalidOperation for places that rooms don't have.
uint32_t GetItem(const puser::RorizFurnitureSetting& room, RorizInteriorAreaType area);
void SetItem(puser::RorizFurnitureSetting& room, RorizInteriorAreaType area, uint32_t itemId);
// The interiors in all places, in the order of RorizInteriorAreaType.
std::vector<uint32_t> ToArray(const puser::RorizFurnitureSetting& room);

// The item in a place for visitors (a RorizSummonItemType); 0 if it is empty.
uint32_t GetSummonItem(const StoredContext& stored, uint32_t place);
// The light that attracts visitors; null if the player has never had one.
RecordPtr<puser::RorizAp> GetRorizAp(const StoredContext& stored);

}  // namespace app
