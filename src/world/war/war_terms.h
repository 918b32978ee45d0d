// The sides and times of a war, and what one of its battles leaves.

#pragma once

#include <array>
#include <map>
#include <vector>

#include "features/gvg/war/rules/player/player_records.h"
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

// The health and mana that a battle has left of its fighters, as shares of their most.
struct WarLives {
  std::map<uint64_t, std::vector<gvg::PlayerHpMpRate>> players;  // by id, and by place in the deck
  float monsters = 1;
};

}  // namespace world
