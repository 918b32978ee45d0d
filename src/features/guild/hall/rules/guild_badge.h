// The reasons for red dots at the guild's entries in the menus.

#pragma once

#include <cstdint>

#include "engine/rx/observable.h"

namespace proto {
class GuildDetail;
}

namespace guild {

struct GuildBadge {
  // Emits after each reply about the player's guild and when its shop has new items; empty after a change of guild.
  static rx::Observable<GuildBadge> Observe();

  // A reply without missions keeps their flags. `citadelLevel` opens personal missions.
  void Update(const proto::GuildDetail& detail, uint32_t citadelLevel);

  // All but the castle and the shop.
  bool IsMenuAny() const { return isWeeklyMission || isMission || isLogin || isMember || isDonate; }
  bool IsAny() const { return IsMenuAny() || isCastle || isShop; }

  bool isLogin = false, isMember = false, isDonate = false, isCastle = false;  // from the server
  bool isWeeklyMission = false;                                                // there is a reward
  bool isMission = false;  // a personal one can be accepted, or a reward waits
  bool isShop = false;
};

}  // namespace guild
