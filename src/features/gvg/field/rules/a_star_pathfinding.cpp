#include "features/gvg/field/rules/a_star_pathfinding.h"

#include <algorithm>

#include "features/gvg/field/rules/route_detector.h"

namespace gvg {
namespace {

// Gates are open to their own side.
bool StopsSide(eMapObjType code, eTeam team) {
  using enum eMapObjType;
  if (code >= Block && code <= Block_RT) return true;
  return team == eTeam::Red ? code >= Block_BLUE && code <= Block_RT_BLUE : code >= Block_RED && code <= Block_RT_RED;
}

}  // namespace

AStarPathfinding::AStarPathfinding(const War& war, eTeam team) {
  const bool isWaiting = war.state == eWarState::WaitingForStart;
  const auto setWall = [this](int cellId) { SetWall(MapUtil::GetIndexFromCellId(cellId)); };
  for (const eTeam side : {eTeam::Red, eTeam::Blue}) {
    if (isWaiting || side != team) std::ranges::for_each(war.SanctuaryZone(side), setWall);
  }
  if (isWaiting) return;
  for (int cell = 0; cell < kCellCount; ++cell) {
    if (StopsSide(war.map[cell], team)) setWall(cell);
  }
  for (const auto& [id, beast] : war.beasts) setWall(beast->cellId);
}

std::optional<std::vector<Cell>> AStarPathfinding::GetPathCells(Cell start, Cell end) {
  const auto path = aStar.Search(start, end);
  if (path.empty()) return std::nullopt;
  std::vector<Cell> turns;
  Cell anchor = start;
  for (size_t i = 1; i < path.size(); ++i) {
    if (path[i] == anchor || !IsCollide(anchor, path[i])) continue;
    anchor = path[i - 1];
    if (!IsWall(anchor)) turns.push_back(anchor);
  }
  return turns;
}

bool AStarPathfinding::CanReach(Cell start, Cell target, float threshold) {
  return SpatialAStar::Heuristic(start, target) * kCellSize < threshold && GetPathCells(start, target);
}

std::optional<Cell> AStarPathfinding::FindOpenCellNear(Cell cell) const {
  std::optional<Cell> nearest;
  const auto distance = [cell](Cell other) { return SpatialAStar::Heuristic(cell, other); };
  for (int y = cell.y + 4; y > cell.y - 4; --y) {
    for (int x = cell.x - 4; x < cell.x + 4; ++x) {
      const Cell other{x, y};
      if (!MapUtil::IsInField(other) || IsWall(other)) continue;
      if (!nearest || distance(other) < distance(*nearest)) nearest = other;
    }
  }
  return nearest;
}

bool AStarPathfinding::IsCollide(Cell start, Cell end) const {
  return std::ranges::any_of(RouteDetector::SearchRoute(start, end), [this](Cell cell) { return IsWall(cell); });
}

}  // namespace gvg
