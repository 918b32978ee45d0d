// What changes the player's jobs at the server.

#pragma once

#include "engine/task/task.h"
#include "features/character/jobs/rules/player_job.h"

namespace character {

// False, without a request, when the job can't be learned or isn't learned.
engine::Task<bool> LearnJob(PlayerJob job);
engine::Task<bool> ChangeJob(PlayerJob job);
engine::Task<> ResetSkill(PlayerJob job);

}  // namespace character
