#include "master/queries/jobs.h"

#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "pmaster/job.pb.h"

namespace master {

using pmaster::Job;
using pmaster::JobLvGroup;
using pmaster::JobSkillLv;

Rows<Job> JobMaster::All() { return MasterRepository::Get<Job>(); }
RowPtr<Job> JobMaster::FindById(uint32_t id) { return FirstWith<&Job::id>(id); }
uint32_t JobMaster::MaxLevel(const Job& job) { return job.max_lv(); }

Rows<JobLvGroup> JobLvGroupMaster::FindAllById(uint32_t id) { return AllWith<&JobLvGroup::id>(id); }
Rows<JobLvGroup> JobLvGroupMaster::FindAllByJobId(uint32_t id) {
  const auto job = JobMaster::FindById(id);
  return job ? FindAllById(job->job_lv_group_id()) : Rows<JobLvGroup>();
}

RowPtr<pmaster::JobSkillLvGroup> JobSkillMaster::LvGroup(const JobSkillLv& skill) {
  return MasterCache::GetJobSkillLvGroup(skill.job_skill_lv_group_id());
}
RowPtr<pmaster::ActiveSkill> JobSkillMaster::ActiveSkill(const JobSkillLv& skill) {
  return MasterCache::GetActiveSkill(skill.active_skill_id());
}
Rows<pmaster::SkillModule> JobSkillMaster::SkillModule(const JobSkillLv& skill) {
  return MasterCache::GetSkillModules(skill.active_skill_id());
}
RowPtr<pmaster::PassiveSkill> JobSkillMaster::PassiveSkill(const JobSkillLv& skill) {
  return MasterCache::GetPassiveSkill(skill.passive_skill_id());
}

Rows<pmaster::MaxJobLv> MaxJobLvMaster::All() { return MasterRepository::Get<pmaster::MaxJobLv>(); }

bool IsBeginner(uint32_t maxJobLevel) {
  return maxJobLevel <= MasterUtil::GetConstantValue<uint32_t>("beginner_max_job_level", 30);
}

}  // namespace master
