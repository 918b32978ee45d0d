// The requests that change the player's jobs.

#pragma once

#include "engine/task/task.h"
#include "features/character/jobs/rules/player_job.h"

namespace character {

// Both return false, and send nothing, if the job can't be learned or changed to.
engine::Task<bool> LearnJob(PlayerJob job);
engine::Task<bool> ChangeJob(PlayerJob job);
engine::Task<> ResetSkill(PlayerJob job);

}  // namespace character
