// What calls for the player in their guild.

#pragma once

#include <cstdint>

#include "engine/rx/observable.h"

namespace proto {
class GuildDetail;
}

namespace guild {

struct GuildBadge {
  // With each reply about the player's guild, and as its shop has something new; empty when they leave or join one.
  static rx::Observable<GuildBadge> Observe();

  // Not every reply tells of missions; their flags stay then. `citadelLevel` opens personal missions.
  void Update(const proto::GuildDetail& detail, uint32_t citadelLevel);

  // All but the castle and the shop.
  bool IsMenuAny() const { return isWeeklyMission || isMission || isLogin || isMember || isDonate; }
  bool IsAny() const { return IsMenuAny() || isCastle || isShop; }

  bool isLogin = false, isMember = false, isDonate = false, isCastle = false;  // as the server says
  bool isWeeklyMission = false;                                                // there is a reward
  bool isMission = false;  // a personal one can be accepted, or a reward waits
  bool isShop = false;
};

}  // namespace guild
