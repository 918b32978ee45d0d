// The rewards for taking part in a practice battle, which players get a few times a day.

#pragma once

#include "app/stored_data/stored_context.h"
#include "engine/values/date_time.h"
#include "features/common/rewards/rules/bonus.h"

namespace gvg {

common::Bonuses PracticeRewards();
uint32_t PracticeRewardsLeft(const app::StoredContext& stored, engine::DateTime now);

}  // namespace gvg
