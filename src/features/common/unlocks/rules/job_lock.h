// A job is closed until it has been learned.

#pragma once

#include "features/character/jobs/rules/player_job.h"
#include "features/common/unlocks/rules/lock.h"

namespace common {

class JobLock : public ILock {
 public:
  explicit JobLock(character::PlayerJob job) : job(job) {}

  bool IsUnlocked() const override { return job.HasLearned(); }
  bool CheckUnlockable() const override { return job.CanLearn(); }

 private:
  character::PlayerJob job;
};

}  // namespace common
