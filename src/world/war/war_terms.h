// Who fights on a battle field, and when.

#pragma once

#include <array>
#include <map>
#include <vector>

#include "proto/common.pb.h"
#include "proto/guild.pb.h"

namespace world {

struct WarTerms {
  std::vector<proto::GuildSummary> guilds;              // Red's and Blue's; without them two sample guilds fight
  std::array<std::map<uint32_t, uint32_t>, 2> castles;  // the levels of their facilities, by proto::GuildFacilityType
  std::array<std::vector<proto::PlayerSummary>, 2> fighters;  // the bots on each side, the first of which come
  double secondsToStart = 5;                                  // until the sanctuaries open
  int seconds = 15 * 60;                                      // the weekly war of this world is one war after another
  uint32_t playersOnSide = 0;                                 // 0: as many as the battle field takes
  uint64_t practiceId = 0;                                    // 0: the war for the battle field
  uint32_t number = 0;                                        // tells its battles' rooms from those of the other wars
};

}  // namespace world
