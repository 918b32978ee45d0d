// The daily bonus of a guild's members: a step for how many of them were there the day before, and a share for the
// guild's level.

#pragma once

#include <cstdint>
#include <vector>

namespace guild {

struct GuildLoginRewardStep {
  uint32_t loginNum = 0;  // from so many on
  uint64_t guildCoin = 0, dodo = 0, box = 0;
};

// At a guild's level, in the order of the master data. Rows in a row with the same rewards are one step.
std::vector<GuildLoginRewardStep> LoginRewardSteps(uint32_t guildLevel);
// What so many logins have earned; empty below the first step.
GuildLoginRewardStep ReachedStep(const std::vector<GuildLoginRewardStep>& steps, uint32_t loginNum);
// How many more logins it takes to get from one step to the next; 0 at the last.
uint32_t LoginsToNextStep(const std::vector<GuildLoginRewardStep>& steps, const GuildLoginRewardStep& reached,
                          uint32_t loginNum);

}  // namespace guild
