// Rewards of event games, for display.

#pragma once

#include <optional>

#include "features/common/rewards/rules/bonus.h"

namespace goals {

// Returns the first reward of a group. None, and logged, if there is none or it is unknown.
std::optional<common::Bonus> FirstBonusOfGroup(uint32_t rewardGroupId);

}  // namespace goals
