// A job is closed until it has been learned.

#pragma once

#include "features/character/jobs/rules/player_job.h"
#include "features/common/unlocks/rules/lock.h"

namespace character {

class JobLock : public common::ILock {
 public:
  explicit JobLock(PlayerJob job) : job(job) {}

  bool IsUnlocked() const override { return job.HasLearned(); }
  bool CheckUnlockable() const override { return job.CanLearn(); }

 private:
  PlayerJob job;
};

}  // namespace character
