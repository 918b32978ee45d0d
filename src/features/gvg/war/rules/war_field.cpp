// The war's map, its sanctuaries, and the places for buildings.

#include <algorithm>

#include "engine/text/names.h"
#include "features/gvg/war/rules/map/footprints.h"
#include "features/gvg/war/rules/map/map_reader.h"
#include "features/gvg/war/rules/required.h"
#include "features/gvg/war/rules/war.h"
#include "pmaster/gvg_building.pb.h"
#include "schema/enumeration.h"

namespace gvg {
namespace {

// Lays out the field from the master data and decides where something may be built.
// InitialFacility turns a table row into a FacilitySetup, with blue walls rotated by 180 degrees,
// so 270 becomes 90, and with revives for fortresses. PreparedMap and the row lookups share it and
// so agree on cells and types. PreparedMap has to run before SanctuaryZone, because it fills the
// zones. CheckBuildArea tests the cells first and, except for walls, leaves the distances to
// CheckClearance.
FacilitySetup InitialFacility(const pmaster::GvgInitBuildingInfo& row) {
  FacilitySetup setup{.cellId = CellId(row.pos_x(), row.pos_y()),
                      .type = schema::Known<eMapObjType>(row.gvg_building_category()),
                      .team = schema::Known<eTeam>(row.team()),
                      .rotate = Wrapped(row.rotation())};
  if (setup.type == eMapObjType::Wall && setup.team == eTeam::Blue)
    setup.rotate = Wrapped((row.rotation() + 180) % 360);
  if (setup.type == eMapObjType::Fortress) setup.revive = kReviveCount;
  return setup;
}

}  // namespace

void War::PreparedMap(uint32_t id, const std::function<void(FacilitySetup)>& addFacility) {
  auto ground = MapReader::GetMapData(id);
  // Thrown before mapId and map are assigned, so a failed call leaves the previous map in place.
  if (!ground) throw engine::KeyNotFound(engine::Format("The war map {0} hasn't been fetched.", id));
  mapId = id;
  map = GridMap(std::move(*ground));

  for (const auto* row : gvgInitBuildingInfos) {
    const auto setup = InitialFacility(*row);
    map.Set(setup.cellId, setup.type);
    if (setup.type == eMapObjType::Sanctuary) sanctuaryZones[setup.team] = SanctuaryRing(setup.cellId);
    // Restore passes no callback, because it adds the facilities from the snapshot instead.
    if (addFacility) addFacility(setup);
  }

  // Until the war runs, the cells of both sanctuaries are closed. The loop above has to finish
  // first, since it fills the zones that are read here.
  if (state == eWarState::War) return;
  for (const eTeam team : {eTeam::Red, eTeam::Blue}) {
    for (const int cell : SanctuaryZone(team)) map.Set(cell, eMapObjType::Impassable);
  }
}

const pmaster::GvgInitBuildingInfo& War::FindInitBuildingInfo(eTeam team, eMapObjType category) const {
  for (const auto* row : gvgInitBuildingInfos) {
    const auto setup = InitialFacility(*row);
    if (setup.team == team && setup.type == category) return *row;
  }
  throw engine::ArgumentError(
      engine::Format("InitBuildingInfo not found. id:{0} team:{1} category:{2}.", gvgBattleFieldContentsId,
                     engine::EnumName(team), engine::EnumName(category)),
      "category");
}

int War::SanctuaryCell(eTeam team) const {
  return InitialFacility(FindInitBuildingInfo(team, eMapObjType::Sanctuary)).cellId;
}

std::span<const int> War::SanctuaryZone(eTeam team) const {
  return Required(sanctuaryZones, team, "sanctuary of team");
}

bool War::TargetIsInSanctuary(const Player& player) const {
  // The area is a square around the sanctuary of the player's own team, borders included. If
  // kCellSize was 1, a centre at x = 20 would cover 15 to 25.
  constexpr float kReach = 5 * kCellSize;
  const Pos centre = GetPosFromCellId(SanctuaryCell(player.team));
  const auto [x, y] = player.nowPos;
  return x >= centre.x - kReach && x <= centre.x + kReach && y >= centre.y - kReach && y <= centre.y + kReach;
}

bool War::InPlayer(int cellId) const {
  return std::ranges::any_of(players,
                             [=](const auto& player) { return player && GetCellIdFromPos(player->nowPos) == cellId; });
}

eBuildReason War::CheckBuildArea(int cellId, eMapObjType type, int rotate) const {
  const bool isWall = type == eMapObjType::Wall;
  for (const int64_t offset : GetRequiredFields(type, rotate)) {
    // The sum is 64 bits wide and checked before it is narrowed to a cell id. After that, walls
    // only need cells without players, while other buildings need passable cells.
    if (!IsInField(cellId + offset)) return eBuildReason::OutOfFieldSize;
    const int cell = Wrapped(cellId + offset);
    if (!isWall && !map.CanPass(cell)) return eBuildReason::SomeObstacles;
    if (isWall && InPlayer(cell)) return eBuildReason::SomePlayer;
  }
  for (const auto& [id, facility] : facilities) {
    // A broken wall has another type, so it doesn't prevent rebuilding on its cell.
    if (facility->mapObjType == eMapObjType::Wall && facility->cellId == cellId) return eBuildReason::OtherWall;
  }
  return isWall ? eBuildReason::CanBuild : CheckClearance(GetPosFromCellId(cellId), type);
}

eBuildReason War::CheckClearance(Pos centre, eMapObjType type) const {
  const auto size = BuildingSize(type);
  if (!size) throw engine::KeyNotFound(engine::EnumName(type) + " is no building.");

  for (const auto& [id, facility] : facilities) {
    const auto otherSize = BuildingSize(facility->mapObjType);
    // Facilities without a building size are ignored. For sizes 3 and 2, a distance of 4.9 is too
    // close, and 5 is enough.
    if (otherSize && PosUtil::Distance(centre, GetPosFromCellId(facility->cellId)) < *size + *otherSize) {
      return eBuildReason::OtherFacility;
    }
  }
  for (const auto& [id, beast] : beasts) {
    if (PosUtil::ChackRangeDistance(centre, GetPosFromCellId(beast->cellId), static_cast<float>(*size + kBeastSize))) {
      return eBuildReason::SomeObstacles;
    }
  }
  return eBuildReason::CanBuild;
}

}  // namespace gvg
