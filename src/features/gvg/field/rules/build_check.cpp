/*
 * Answers three questions from the war's current state: how many more buildings a side may have,
 * which broken wall the player can replace, and why a chosen cell is refused. The three don't call
 * each other: Refusal doesn't look at the building limit, so a caller needs Remaining for that.
 */
#include "features/gvg/field/rules/build_check.h"

#include <algorithm>

namespace gvg {

int BuildCheck::Remaining(const War& war, eTeam team, eMapObjType type) {
  const auto limit = war.buildingLimit.find(type);
  // A type without an entry is unlimited. The result is then the largest int, so adding to it
  // would overflow.
  if (limit == war.buildingLimit.end()) return std::numeric_limits<int>::max();
  const auto built = std::ranges::count_if(war.facilities, [&](const auto& entry) {
    return entry.second->mapObjType == type && entry.second->occupiedTeam == team;
  });
  return limit->second - static_cast<int>(built);
}

ConstFacilityPtr BuildCheck::FindWallSite(const War& war, const Player& own) {
  ConstFacilityPtr nearest;
  // Starting with the view length makes one variable serve as the sight limit and as the best
  // distance so far. A wall exactly at the view length isn't found, while Refusal still accepts a
  // cell there.
  int distance = own.CurrentViewLength();
  for (const auto& [id, facility] : war.facilities) {
    const int other = PosUtil::Distance(own.nowPos, GetPosFromCellId(facility->cellId));
    if (facility->mapObjType != eMapObjType::BrokenWall || other >= distance) continue;
    nearest = facility;
    distance = other;
  }
  return nearest;
}

std::optional<BuildCheck::Message::Enum> BuildCheck::Refusal(const War& war, const Player& own,
                                                             AStarPathfinding& routes, eMapObjType type, int cellId,
                                                             int rotate) {
  switch (war.CheckBuildArea(cellId, type, rotate)) {
    case eBuildReason::OutOfFieldSize:
    case eBuildReason::OtherFacility:
    case eBuildReason::SomeObstacles:
      return Message::IllegalityArea;
    case eBuildReason::SomePlayer:
      return Message::PersonInArea;
    default:
      break;
  }
  const int view = own.CurrentViewLength();
  // The straight distance comes before the route search, so that the search runs only for cells
  // that passed every other check.
  if (PosUtil::Distance(own.nowPos, GetPosFromCellId(cellId)) > view) return Message::OutOfVision;
  const Cell from = MapUtil::GetIndexFromCellId(GetCellIdFromPos(own.nowPos));
  const bool isReachable = routes.CanReach(from, MapUtil::GetIndexFromCellId(cellId), 1.5f * static_cast<float>(view));
  return isReachable ? std::nullopt : std::optional(Message::IllegalityArea);
}

}  // namespace gvg
