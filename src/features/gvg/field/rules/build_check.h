// Where and what the own side may build.

#pragma once

#include "features/gvg/field/rules/a_star_pathfinding.h"
#include "proto/enum_guild.pb.h"

namespace gvg {

// What can be constructed, in the order of the build menu.
inline constexpr eMapObjType kConstructions[] = {eMapObjType::Castle, eMapObjType::WatchTower, eMapObjType::Wall,
                                                 eMapObjType::Artillery};

struct BuildCheck {
  using Message = proto::GvgGeneralMessage;

  // How many more of them the side may have.
  static int Remaining(const War& war, eTeam team, eMapObjType type);
  // Walls are built on broken ones: the nearest that the player sees, or none.
  static ConstFacilityPtr FindWallSite(const War& war, const Player& own);
  // Why it can't stand there; none if it can.
  static std::optional<Message::Enum> Refusal(const War& war, const Player& own, AStarPathfinding& routes,
                                              eMapObjType type, int cellId, int rotate);
};

}  // namespace gvg
