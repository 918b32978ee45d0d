// A job's experience before and after a gain, and how a bar gets from one to the other.

#pragma once

#include <vector>

#include "proto/battle_result.pb.h"

namespace common {

struct JobExperienceParameter {
  JobExperienceParameter(const proto::BattleClearParam& record, uint32_t maxLevel);

  bool IsMaxLevel() const { return jobLevelExpMax == 0; }
  float Fraction() const;  // the part of the level that is reached; -1 at the maximum level
  uint64_t ExpToNextLevel() const;

  proto::BaseParameter baseParameter;
  uint32_t jobPower, jobLevel, jobPoint;
  uint64_t jobLevelExp, jobLevelExpMax, jobTotalExp;
};

// One fill of the bar, in fractions. Both are -1 at the maximum level.
struct ExperienceSegment {
  uint32_t level;
  float from, to;
  bool operator==(const ExperienceSegment&) const = default;
};

struct JobExperienceArgs {
  JobExperienceArgs(const proto::BattleClearParam& before, const proto::BattleClearParam& after, uint32_t jobId);

  bool HasJobLeveledUp() const { return beforeParam.jobLevel < afterParam.jobLevel; }
  bool HasChangeExp() const { return beforeParam.jobTotalExp < afterParam.jobTotalExp; }
  std::vector<ExperienceSegment> Segments() const;  // one for each level

  JobExperienceParameter beforeParam, afterParam;
  uint32_t jobId;
};

}  // namespace common
