// What stands where in the player's room.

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

// Where interiors go. Rooms have the walls, the floors and the table; corners and further places are not built.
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

// The interior's item, 0 for an empty place. Throw InvalidOperation for places that rooms don't have.
uint32_t GetItem(const puser::RorizFurnitureSetting& room, RorizInteriorAreaType area);
void SetItem(puser::RorizFurnitureSetting& room, RorizInteriorAreaType area, uint32_t itemId);
// The items of all places, in the order of their areas.
std::vector<uint32_t> ToArray(const puser::RorizFurnitureSetting& room);

// What was put out for visitors: the item in that place (a RorizSummonItemType), 0 when it is empty.
uint32_t GetSummonItem(const StoredContext& stored, uint32_t place);
// The light that draws visitors; null before the first one.
RecordPtr<puser::RorizAp> GetRorizAp(const StoredContext& stored);

}  // namespace app
