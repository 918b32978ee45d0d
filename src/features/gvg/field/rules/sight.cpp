#include "features/gvg/field/rules/sight.h"

#include <algorithm>

#include "features/gvg/field/rules/route_detector.h"

namespace gvg {
namespace {

const Facility* FacilityAt(const War& war, int cellId) {
  const auto found = std::ranges::find(war.facilities, cellId, [](const auto& entry) { return entry.second->cellId; });
  return found == war.facilities.end() ? nullptr : found->second.get();
}

bool IsSolid(const War& war, int cellId) {
  using enum eMapObjType;
  const Facility* const facility = FacilityAt(war, cellId);
  if (facility && facility->mapObjType >= Block) return true;
  const auto code = war.map[cellId];
  return code >= Block && code != BuildingAround;
}

}  // namespace

std::vector<ViewCircle> ViewCircles(const War& war, eTeam team) {
  std::vector<ViewCircle> circles;
  for (const auto& player : war.players) {
    if (player && player->team == team) circles.push_back({player->nowPos, player->CurrentViewLength()});
  }
  for (const auto& [_, facility] : war.facilities) {
    if (facility->occupiedTeam == team)
      circles.push_back({GetPosFromCellId(facility->cellId), facility->GetSearchLength()});
  }
  return circles;
}

bool Sight::Sees(Pos pos) const {
  return std::ranges::any_of(
      circles, [pos](const ViewCircle& view) { return PosUtil::Distance(view.centre, pos) < view.length; });
}

bool Sight::Sees(const Facility& facility) const {
  return facility.occupiedTeam == team || facility.mapObjType == eMapObjType::Sanctuary ||
         Sees(GetPosFromCellId(facility.cellId));
}

bool EnemySearch::ExistObstacleToTarget(const War& war, Pos from, Pos target) {
  constexpr float kBesideWall = 45;
  const int targetCell = GetCellIdFromPos(target);
  const Facility* const facility = FacilityAt(war, targetCell);
  const bool isWall = facility && facility->mapObjType == eMapObjType::Wall;

  const auto route = RouteDetector::SearchRoute(from, target);
  if (route.size() <= 2) return false;
  for (const Pos point : route.first(route.size() - 1)) {
    const int cell = GetCellIdFromPos(point);
    if (cell == targetCell) return false;
    if (isWall && Pos::Distance(point, target) <= kBesideWall) continue;
    if (!IsInField(point) || IsSolid(war, cell)) return true;
  }
  return false;
}

}  // namespace gvg
