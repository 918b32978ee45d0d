// Rewards of event games as their screens show them.

#pragma once

#include <optional>

#include "features/common/rewards/rules/bonus.h"

namespace goals {

// The first reward of a group. None when it has none, or one that can't be shown; the log tells the reason.
std::optional<common::Bonus> FirstBonusOfGroup(uint32_t rewardGroupId);

}  // namespace goals
