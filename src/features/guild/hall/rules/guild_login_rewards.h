// The daily bonus of a guild's members. It depends on the number of members who logged in on the day before, and on the
// guild's level.

#pragma once

#include <cstdint>
#include <vector>

namespace guild {

struct GuildLoginRewardStep {
  uint32_t loginNum = 0;  // needed logins
  uint64_t guildCoin = 0, dodo = 0, box = 0;
};

// Returns the steps for a guild's level, in the order of the master data. Consecutive rows with the same rewards are
// one step.
std::vector<GuildLoginRewardStep> LoginRewardSteps(uint32_t guildLevel);
// Returns the step that a number of logins reaches; empty below the first step.
GuildLoginRewardStep ReachedStep(const std::vector<GuildLoginRewardStep>& steps, uint32_t loginNum);
// Returns the number of logins that are missing for the next step; 0 at the last step.
uint32_t LoginsToNextStep(const std::vector<GuildLoginRewardStep>& steps, const GuildLoginRewardStep& reached,
                          uint32_t loginNum);

}  // namespace guild
