/*
 * Chooses one goal by trying three steps in a fixed order: defend, take, destroy. The first step
 * that finds a facility wins, however far away it is. All steps search through Nearest, which
 * measures the straight distance from the player and not the length of a route.
 */
#include "features/gvg/field/rules/next_goal.h"

#include <algorithm>

namespace gvg {
namespace {

FacilityPtr Nearest(const War& war, Pos from, auto isWanted) {
  FacilityPtr nearest;
  for (const auto& [_, facility] : war.facilities) {
    const auto distance = [from](const Facility& one) { return PosUtil::Distance(from, GetPosFromCellId(one.cellId)); };
    // Among equally near facilities the first one in the container stays. The result is null if
    // none is wanted.
    if (isWanted(*facility) && (!nearest || distance(*facility) < distance(*nearest))) nearest = facility;
  }
  return nearest;
}

bool IsAttacked(const War& war, const Facility& facility) {
  return std::ranges::any_of(facility.battleIds, [&](int id) {
    const auto battle = war.FindBattle(id);
    // A battle led by the holder's own side is no attack, and ids without a battle are skipped.
    return battle && battle->battleMasterTeam != facility.occupiedTeam;
  });
}

}  // namespace

std::optional<Goal> NextGoal(const War& war, const Player& player) {
  using enum eMapObjType;
  const auto nearest = [&](auto isWanted) { return Nearest(war, player.nowPos, isWanted); };
  const auto isOwn = [&](const Facility& facility) { return facility.occupiedTeam == player.team; };

  if (const auto attacked = nearest([&](const Facility& one) { return isOwn(one) && IsAttacked(war, one); }))
    return {{Goal::Kind::Defend, attacked}};
  // The order is the priority: a distant Lumber comes before a Shrine close by. A type that the
  // side already holds is skipped, so the search needn't test the owner.
  for (const eMapObjType type : {Lumber, BrokeStone, Ironworks, Shrine}) {
    if (war.GetOcuupyCount(player.team, type) > 0) continue;
    if (const auto open = nearest([type](const Facility& one) { return one.mapObjType == type; }))
      return {{Goal::Kind::Take, open}};
  }
  const auto fortress = nearest([&](const Facility& one) { return one.mapObjType == Fortress && !isOwn(one); });
  return fortress ? std::optional(Goal{Goal::Kind::Destroy, fortress}) : std::nullopt;
}

}  // namespace gvg
