/*
 * Reads the job tables and follows the ids in job and skill rows to the rows they refer to. A job
 * doesn't list its levels itself; they are found through its level group.
 */
#include "master/queries/jobs.h"

#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "pmaster/job.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"

namespace master {

using pmaster::Job;
using pmaster::JobLvGroup;
using pmaster::JobSkillLv;

Rows<Job> JobMaster::All() { return MasterRepository::Get<Job>(); }
uint32_t JobMaster::MaxLevel(const Job& job) { return job.max_lv(); }

Rows<JobLvGroup> JobLvGroupMaster::FindAllById(uint32_t id) { return AllWith<&JobLvGroup::id>(id); }
// `id` is a job's id here, not a level group's: if job 5 has job_lv_group_id 2, the rows with id 2
// are returned. An unknown job gives an empty result.
Rows<JobLvGroup> JobLvGroupMaster::FindAllByJobId(uint32_t id) {
  const auto job = Find<pmaster::Job>(id);
  return job ? FindAllById(job->job_lv_group_id()) : Rows<JobLvGroup>();
}

RowPtr<pmaster::JobSkillLvGroup> JobSkillMaster::LvGroup(const JobSkillLv& skill) {
  return Find<pmaster::JobSkillLvGroup>(skill.job_skill_lv_group_id());
}
RowPtr<pmaster::ActiveSkill> JobSkillMaster::ActiveSkill(const JobSkillLv& skill) {
  return Find<pmaster::ActiveSkill>(skill.active_skill_id());
}
// Uses the same id as ActiveSkill, so these modules belong to the active skill and not to the
// passive one.
Rows<pmaster::SkillModule> JobSkillMaster::SkillModule(const JobSkillLv& skill) {
  return MasterCache::GetSkillModules(skill.active_skill_id());
}
RowPtr<pmaster::PassiveSkill> JobSkillMaster::PassiveSkill(const JobSkillLv& skill) {
  return Find<pmaster::PassiveSkill>(skill.passive_skill_id());
}

Rows<pmaster::MaxJobLv> MaxJobLvMaster::All() { return MasterRepository::Get<pmaster::MaxJobLv>(); }

// The limit itself is included: with a limit of 30, level 30 still counts as a beginner and 31
// doesn't.
bool IsBeginner(uint32_t maxJobLevel) {
  return maxJobLevel <= MasterUtil::GetConstantValue<uint32_t>("beginner_max_job_level", 30);
}

}  // namespace master
