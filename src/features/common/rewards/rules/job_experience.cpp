/*
 * Prepares a job's experience before and after a battle for a bar that fills level by level. A
 * level maximum of 0 marks the top level, and the other calculations depend on that mark.
 */
#include "features/common/rewards/rules/job_experience.h"

#include <algorithm>

#include "master/look_up.h"
#include "pmaster/job.pb.h"

namespace common {
namespace {

uint32_t MaxLevelOfJob(uint32_t jobId) {
  const auto job = master::Find<pmaster::Job>(jobId);
  return job ? job->max_lv() : 0;
}

}  // namespace

// The maximum is set to 0 at the top level, whatever the record says. This reads `jobLevel`, which
// must stay declared before `jobLevelExpMax`.
JobExperienceParameter::JobExperienceParameter(const proto::BattleClearParam& record, uint32_t maxLevel)
    : baseParameter(record.job_parameter()),
      jobPower(record.power()),
      jobLevel(record.job_level()),
      jobPoint(record.job_point()),
      jobLevelExp(record.job_level_exp()),
      jobLevelExpMax(maxLevel != 0 && maxLevel == jobLevel ? 0 : record.job_level_exp_max()),
      jobTotalExp(record.job_total_exp()) {}

float JobExperienceParameter::Fraction() const {
  return IsMaxLevel() ? -1 : static_cast<float>(jobLevelExp) / static_cast<float>(jobLevelExpMax);
}

// The cap keeps surplus experience from wrapping: 30 of 100 gives 70, 120 of 100 gives 0.
uint64_t JobExperienceParameter::ExpToNextLevel() const {
  return jobLevelExpMax - std::min(jobLevelExp, jobLevelExpMax);
}

JobExperienceArgs::JobExperienceArgs(const proto::BattleClearParam& before, const proto::BattleClearParam& after,
                                     uint32_t jobId)
    : beforeParam(before, MaxLevelOfJob(jobId)), afterParam(after, MaxLevelOfJob(jobId)), jobId(jobId) {}

std::vector<ExperienceSegment> JobExperienceArgs::Segments() const {
  std::vector<ExperienceSegment> segments;
  // From level 3 at 0.4 to level 5 at 0.2, the fills are 0.4 to 1, 0 to 1 and 0 to 0.2.
  float from = std::max(beforeParam.Fraction(), 0.f);
  for (uint32_t level = beforeParam.jobLevel; level < afterParam.jobLevel; ++level) {
    segments.push_back({level, from, 1});
    from = 0;
  }
  segments.push_back({afterParam.jobLevel, afterParam.IsMaxLevel() ? -1 : from, afterParam.Fraction()});
  return segments;
}

}  // namespace common
