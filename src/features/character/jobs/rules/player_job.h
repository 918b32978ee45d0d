// One job from the player's point of view: level, experience and job points.
//
// A PlayerJob is a cheap value that only points at its master row. Everything about the player is read from the stored
// data when asked, so it is never stale.

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "master/master_data.h"

namespace pmaster {
class Job;
class JobLvGroup;
class JobSkill;
}  // namespace pmaster
namespace puser {
class Job;
class JobSkill;
}  // namespace puser

namespace character {

class PlayerJob {
 public:
  // Another job must have reached a level.
  struct UnlockCriteria {
    uint32_t jobId, jobLv;
  };

  explicit PlayerJob(const pmaster::Job& master) : row(&master) {}

  static PlayerJob FromJob(uint32_t jobId);  // throws InvalidOperation for an unknown job
  static PlayerJob CurrentJob();
  static PlayerJob CurrentOrFirstJob();        // the master data may lack the current one
  static std::vector<PlayerJob> GetAllJobs();  // the open ones

  // ---- master data
  const pmaster::Job& Master() const { return *row; }
  uint32_t JobId() const;
  uint32_t MaxLevel() const;
  const std::string& Name() const;
  const std::string& ShortName() const;
  const std::string& Description() const;
  master::List<pmaster::JobLvGroup> JobLvGroup() const;  // up to MaxLevel
  master::Rows<pmaster::JobSkill> JobSkills() const;
  std::vector<UnlockCriteria> UnlockCriterias() const;
  int64_t JobPointsAt(uint32_t reached) const;  // what the levels up to that one grant

  // ---- the player's progress; all numbers are 0 for a job that isn't learned
  engine::CheckedShared<const puser::Job> Status() const;
  bool HasLearned() const { return Status() != nullptr; }
  bool CanLearn() const;  // by the unlock criteria alone
  bool IsCurrentJob() const;
  uint32_t Level() const;
  bool IsMaxLevel() const { return Level() == MaxLevel(); }

  int64_t TotalExp() const;  // what reaching the current level took
  int64_t CurrentLevelExp() const;
  uint32_t NextLevelRequiredExp() const;
  double CurrentLevelExpRate() const;  // the gauge; full at the highest level

  std::vector<std::shared_ptr<const puser::JobSkill>> LearnedSkills() const;
  int64_t TotalJobPoint() const { return JobPointsAt(Level()); }
  int64_t UsedJobPoint() const;
  int64_t RemainingJobPoint() const { return TotalJobPoint() - UsedJobPoint(); }

  bool operator==(const PlayerJob&) const = default;

 private:
  const pmaster::Job* row;
};

// How many items that reset a job's skills the player holds.
uint64_t ResetItemQuantity();

}  // namespace character
