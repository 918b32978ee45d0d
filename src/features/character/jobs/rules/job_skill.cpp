#include "features/character/jobs/rules/job_skill.h"

#include "app/save_data/save_data.h"
#include "features/character/jobs/rules/job_info.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/character/skills/rules/passive_skill_filters.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/jobs.h"
#include "master/queries/skills.h"
#include "pmaster/job.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "puser/job.pb.h"

namespace character {

RestrictJobIcon RestrictJobIcon::Create(uint32_t flag, uint32_t learnJob) {
  if (flag == 0) return {};
  std::vector<uint32_t> jobs;
  if (JobIdValidator::Validate(flag, learnJob)) jobs.push_back(learnJob);
  for (const auto* other : JobInfo::Jobs()) {
    if (other->id() != learnJob && JobIdValidator::Validate(flag, other->id())) jobs.push_back(other->id());
  }
  if (jobs.empty()) return {};
  return {jobs.front(), jobs.size() > 1};
}

assets::AssetPath JobSkillIcon(const pmaster::JobSkillLv& level) {
  if (level.active_skill_id() == 0) {
    const auto passive = master::JobSkillMaster::PassiveSkill(level);
    return passive ? std::to_string(passive->resource_id()) : assets::AssetPath();
  }
  const auto active = master::JobSkillMaster::ActiveSkill(level);
  if (!active) return {};
  const auto group = master::FindGroup(*active);
  return group ? std::to_string(group->resource_id()) : assets::AssetPath();
}

uint32_t JobSkill::Id() const { return master->id(); }
const std::string& JobSkill::Name() const { return master::MasterUtil::GetText(master->text_name()); }
uint32_t JobSkill::Rank() const { return master->rank(); }
uint32_t JobSkill::IconType() const { return master->icon_type(); }
glm::vec2 JobSkill::TreePos() const { return {master->position_x(), master->position_y()}; }
uint32_t JobSkill::LearnPoint() const { return master->job_point(); }
uint32_t JobSkill::MaxLevel() const { return master::MasterCache::GetJobSkillMaxLevel(Id()); }
bool JobSkill::IsActive() const { return defaultSkillLv->active_skill_id() != 0; }
bool JobSkill::HasLearned() const { return JobSkillUtil::HasLearned(data.get()); }
uint32_t JobSkill::Level() const { return JobSkillUtil::Level(data.get()); }

RestrictJobIcon JobSkill::JobIcon() const {
  if (IsActive()) return {};
  const auto passive = master::JobSkillMaster::PassiveSkill(*defaultSkillLv);
  return passive ? RestrictJobIcon::Create(passive->job_id(), master->job_id()) : RestrictJobIcon();
}

void JobSkill::AddPrerequisite(JobSkill& prerequisite) {
  prev.push_back(&prerequisite);
  prerequisite.next.push_back(this);
}

bool JobSkillUtil::HasLearned(const puser::JobSkill* data) {
  constexpr uint32_t kLearned = 1;
  return data && data->status() == kLearned;
}

uint32_t JobSkillUtil::Level(const puser::JobSkill* data) { return data ? data->level() : 1; }

bool JobSkillUtil::CanLearn(const JobSkill& skill, const PlayerJob& job) {
  return skill.Prev().empty() ? job.HasLearned() : std::ranges::any_of(skill.Prev(), &JobSkill::HasLearned);
}

bool JobSkillUtil::CanLearnNow(const JobSkill& skill, const PlayerJob& job) {
  return !skill.HasLearned() && CanLearn(skill, job) && skill.LearnPoint() <= job.RemainingJobPoint();
}

float JobSkillUtil::GetLocalSaveBoardScale() {
  return app::SaveData::Instance().GetData(app::SaveDataKey::SkillBoardScale, 0.0f);
}

void JobSkillUtil::SetLocalSaveBoardScale(float scale) {
  app::SaveData::Instance().SetData(app::SaveDataKey::SkillBoardScale, scale);
}

uint32_t JobSkillUtil::GetLocalSaveBoardSelectSkill(uint32_t jobId, uint32_t otherwise) {
  return app::SaveData::Instance().GetData(app::SaveDataKey::SkillBoardSelectSkill + jobId, otherwise);
}

void JobSkillUtil::SetLocalSaveBoardSelectSkill(uint32_t jobId, uint32_t skillId) {
  app::SaveData::Instance().SetData(app::SaveDataKey::SkillBoardSelectSkill + jobId, skillId);
}

void JobSkillUtil::DelLocalSaveBoardSelectSkill(uint32_t jobId) {
  app::SaveData::Instance().DeleteData(app::SaveDataKey::SkillBoardSelectSkill + jobId);
}

}  // namespace character
