// Who fights on a battle field, and when.

#pragma once

#include <array>
#include <vector>

#include "proto/common.pb.h"
#include "proto/guild.pb.h"

namespace world {

struct WarTerms {
  std::vector<proto::GuildSummary> guilds;                    // Red's and Blue's; without them two sample guilds fight
  std::array<std::vector<proto::PlayerSummary>, 2> fighters;  // the bots on each side, the first of which come
  double secondsToStart = 5;                                  // until the sanctuaries open
  int seconds = 15 * 60;                                      // the weekly war of this world is one war after another
};

}  // namespace world
