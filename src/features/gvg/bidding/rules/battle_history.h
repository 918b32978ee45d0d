// A past battle between two guilds, as the lists show it.

#pragma once

#include <array>
#include <string>

#include "assets/icons/guild_symbol.h"

namespace proto {
class GvgHistory;
}

namespace gvg {

struct GvGHistorySide {
  assets::GuildSymbolData symbol;
  std::string name;
  uint32_t level = 0;
  uint64_t score = 0;
  std::string share;  // the side's share of both scores, such as "33.33"; at most "99.99"
  bool isWinner = false;
  bool isLeader = false;  // the guild held the field before the battle
};

// Returns the left side first: the guild that held the field, or else the guild that challenged first.
std::array<GvGHistorySide, 2> SidesOf(const proto::GvgHistory& history);
// For practice battles, which have no holder: the player's own guild is on the left.
std::array<GvGHistorySide, 2> SidesOf(const proto::GvgHistory& history, uint64_t ownGuildId);

}  // namespace gvg
