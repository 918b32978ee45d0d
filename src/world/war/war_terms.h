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
  std::array<std::vector<proto::PlayerSummary>, 2> fighters;  // candidates for the bots of each side, the best first
  double secondsToStart = 5;                                  // until the sanctuaries open
  int seconds = 15 * 60;                                      // of one war; a week has several
  uint32_t playersOnSide = 0;                                 // 0: as many as the battle field takes
  uint64_t practiceId = 0;                                    // 0: a war for a battle field
};

// The remaining health and mana of a battle's fighters, as shares of their maximum.
struct WarLives {
  std::map<uint64_t, std::map<int, gvg::PlayerHpMpRate>> players;  // by id, and by place in the deck
  float monsters = 1;
};

}  // namespace world
