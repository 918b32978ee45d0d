// Checks where and what the own side may build.

#pragma once

#include "features/gvg/field/rules/a_star_pathfinding.h"
#include "proto/enum_guild.pb.h"

namespace gvg {

// The constructions, in the order of the build menu.
inline constexpr eMapObjType kConstructions[] = {eMapObjType::Castle, eMapObjType::WatchTower, eMapObjType::Wall,
                                                 eMapObjType::Artillery};

struct BuildCheck {
  using Message = proto::GvgGeneralMessage;

  // How many more buildings of this type the side may have.
  static int Remaining(const War& war, eTeam team, eMapObjType type);
  // A wall can only replace a broken one. Returns the nearest that the player sees, or none.
  static ConstFacilityPtr FindWallSite(const War& war, const Player& own);
  // Returns why the building can't stand at that cell; none if it can.
  static std::optional<Message::Enum> Refusal(const War& war, const Player& own, AStarPathfinding& routes,
                                              eMapObjType type, int cellId, int rotate);
};

}  // namespace gvg
