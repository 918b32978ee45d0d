#include "features/character/jobs/rules/job_skill_repository.h"

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/character/jobs/rules/player_job.h"
#include "master/master_cache.h"
#include "pmaster/job.pb.h"
#include "proto/stored_data.pb.h"

namespace character {

JobSkills::JobSkills(uint32_t jobId) : jobId(jobId) {
  const auto rows = master::MasterCache::GetJobSkills(jobId);
  for (const auto* row : rows) {
    if (const auto firstLevel = master::MasterCache::GetJobSkillLv(row->id(), 1))
      skills.Set(row->id(), JobSkill(*row, *firstLevel));
    else
      engine::LogError(engine::Format("Job skill has no level 1. job:{0}, id:{1}.", jobId, row->id()));
  }
  for (auto& [id, skill] : skills) Link(skill);
  if (beginId == 0 && !rows.empty()) engine::LogError(engine::Format("Invalid job begin skill. job:{0}.", jobId));
}

void JobSkills::Link(JobSkill& skill) {
  const auto& row = skill.Master();
  std::vector ids{row.unlock_job_skill_id_1(), row.unlock_job_skill_id_2(), row.unlock_job_skill_id_3()};
  std::erase(ids, 0u);
  for (const uint32_t id : ids) {
    if (auto* prerequisite = skills.Find(id))
      skill.AddPrerequisite(*prerequisite);
    else
      engine::LogError(engine::Format("Invalid job skill. job:{0}, id:{1}.", jobId, id));
  }
  if (!ids.empty()) return;
  if (beginId == 0)
    beginId = skill.Id();
  else
    engine::LogError(engine::Format("Duplicate job begin skill. job:{0}.", jobId));
}

const JobSkill& JobSkills::Find(uint32_t id) const {
  if (const auto* skill = skills.Find(id)) return *skill;
  throw engine::InvalidOperation(engine::Format("Invalid job skill. job:{0}, id:{1}.", jobId, id));
}

std::vector<const JobSkill*> JobSkills::Values() const {
  std::vector<const JobSkill*> all;
  for (const auto& [id, skill] : skills) all.push_back(&skill);
  return all;
}

const JobSkill* JobSkills::FindLearnableSkill() const {
  const auto job = PlayerJob::FromJob(jobId);
  for (const auto& [id, skill] : skills) {
    if (JobSkillUtil::CanLearnNow(skill, job)) return &skill;
  }
  return nullptr;
}

bool JobSkills::Refresh(const app::StoredContext& stored) {
  decltype(records) current;
  for (const auto& [id, record] : stored.Get<proto::StoredJobSkill>()) {
    if (skills.Contains(record->skill_id())) current.emplace(record->skill_id(), record);
  }
  if (current == records) return false;
  records = std::move(current);
  for (auto& [id, skill] : skills) skill.Update(app::FindRecord(records, id));
  return true;
}

JobSkillRepository::JobSkillRepository(const app::StoredContext& stored) : stored(stored) {
  subscriptions << stored.ObserveChangedStoredDataDelta<proto::StoredJobSkill>().Subscribe([this](const auto&) {
    std::vector<uint32_t> jobs;
    for (auto& [jobId, board] : boards) {
      if (board.Refresh(this->stored)) jobs.push_back(jobId);
    }
    changed.OnNext(jobs);
  });
}

const JobSkills& JobSkillRepository::Find(uint32_t jobId) {
  const auto [entry, isNew] = boards.try_emplace(jobId, jobId);
  if (isNew) entry->second.Refresh(stored);
  return entry->second;
}

}  // namespace character
