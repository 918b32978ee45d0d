/*
 * Tells what a side sees and whether something solid blocks a line. AnyCircle is the common source
 * of views, one around each of the side's players and facilities. IsSeenBy stops at the first view
 * that contains the place, while ViewCircles collects all of them and Sight tests the circles it
 * holds. ExistObstacleToTarget uses no views; it follows the points from RouteDetector.
 */
#include "features/gvg/field/rules/sight.h"

#include <algorithm>

#include "features/gvg/field/rules/route_detector.h"

namespace gvg {
namespace {

const Facility* FacilityAt(const War& war, int cellId) {
  // Compares only the facility's own cellId. The search is linear, and the result is null if there
  // is no match.
  const auto found = std::ranges::find(war.facilities, cellId, [](const auto& entry) { return entry.second->cellId; });
  return found == war.facilities.end() ? nullptr : &*found->second;
}

bool IsSolid(const War& war, int cellId) {
  using enum eMapObjType;
  const Facility* const facility = FacilityAt(war, cellId);
  // Relies on the order of eMapObjType: Block and all later values are solid. BuildingAround is
  // exempt only as a map code.
  if (facility && facility->mapObjType >= Block) return true;
  const auto code = war.map[cellId];
  return code >= Block && code != BuildingAround;
}

// A place exactly at the view length isn't seen, although CanAction accepts that distance.
bool Contains(const ViewCircle& view, Pos pos) { return PosUtil::Distance(view.centre, pos) < view.length; }

bool IsAlwaysKnown(const Facility& facility, eTeam team) {
  return facility.occupiedTeam == team || facility.mapObjType == eMapObjType::Sanctuary;
}

// Tells whether `test` holds for one of the side's views. It doesn't allocate, because every figure on the field calls
// it in each frame.
template <class Test>
bool AnyCircle(const War& war, eTeam team, Test test) {
  return std::ranges::any_of(war.players,
                             [&](const auto& player) {
                               // Slots in `players` can be null. The facilities are tried only if
                               // no player's view passes the test.
                               return player && player->team == team &&
                                      test(ViewCircle{player->nowPos, player->CurrentViewLength()});
                             }) ||
         std::ranges::any_of(war.facilities, [&](const auto& entry) {
           const Facility& facility = *entry.second;
           return facility.occupiedTeam == team &&
                  test(ViewCircle{GetPosFromCellId(facility.cellId), facility.GetSearchLength()});
         });
}

}  // namespace

std::vector<ViewCircle> ViewCircles(const War& war, eTeam team) {
  std::vector<ViewCircle> circles;
  AnyCircle(war, team, [&circles](const ViewCircle& view) {
    circles.push_back(view);
    // Returning false keeps the search going, so that every circle is visited.
    return false;
  });
  return circles;
}

bool Sight::Sees(Pos pos) const {
  return std::ranges::any_of(circles, [pos](const ViewCircle& view) { return Contains(view, pos); });
}

bool Sight::Sees(const Facility& facility) const {
  return IsAlwaysKnown(facility, team) || Sees(GetPosFromCellId(facility.cellId));
}

bool IsSeenBy(const War& war, eTeam team, Pos pos) {
  return AnyCircle(war, team, [pos](const ViewCircle& view) { return Contains(view, pos); });
}

bool IsSeenBy(const War& war, eTeam team, const Facility& facility) {
  return IsAlwaysKnown(facility, team) || IsSeenBy(war, team, GetPosFromCellId(facility.cellId));
}

bool EnemySearch::ExistObstacleToTarget(const War& war, Pos from, Pos target) {
  constexpr float kBesideWall = 45;
  const int targetCell = GetCellIdFromPos(target);
  const Facility* const facility = FacilityAt(war, targetCell);
  const bool isWall = facility && facility->mapObjType == eMapObjType::Wall;

  const auto route = RouteDetector::SearchRoute(from, target);
  // With only start and end there is no point between them that could block.
  if (route.size() <= 2) return false;
  // Leaves out the end but includes the start, so a solid cell under the viewer can block, too.
  for (const Pos point : route.first(route.size() - 1)) {
    const int cell = GetCellIdFromPos(point);
    // Must come before the test for solid cells, or a building would block the view of itself.
    if (cell == targetCell) return false;
    // Without this, solid cells close to a wall, such as its neighbours, would hide the wall.
    if (isWall && Pos::Distance(point, target) <= kBesideWall) continue;
    // The field check comes first, because IsSolid uses the cell as an index into the map.
    if (!IsInField(point) || IsSolid(war, cell)) return true;
  }
  return false;
}

}  // namespace gvg
