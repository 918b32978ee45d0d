#include "features/character/jobs/rules/player_job.h"

#include <algorithm>

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/character/jobs/rules/job_info.h"
#include "features/character/jobs/rules/job_skill.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/items.h"
#include "pmaster/item.pb.h"
#include "pmaster/job.pb.h"
#include "proto/enum_item.pb.h"
#include "proto/stored_data.pb.h"

namespace character {
namespace {

uint32_t CurrentJobId() {
  const auto player = app::StoredContext::Instance().Get<puser::Player>();
  return player ? player->job_id() : 0;
}

uint32_t LevelOfJob(uint32_t jobId) {
  const auto status = app::FindRecord(app::StoredContext::Instance().Get<proto::StoredJob>(), jobId);
  return status ? status->level() : 0;
}

}  // namespace

PlayerJob PlayerJob::FromJob(uint32_t jobId) {
  const auto job = master::Find<pmaster::Job>(jobId);
  if (!job) throw engine::InvalidOperation(engine::Format("Invalid job. job:{0}.", jobId));
  return PlayerJob(*job);
}

PlayerJob PlayerJob::CurrentJob() { return FromJob(CurrentJobId()); }

PlayerJob PlayerJob::CurrentOrFirstJob() {
  const auto current = master::Find<pmaster::Job>(CurrentJobId());
  return current ? PlayerJob(*current) : engine::At(GetAllJobs(), 0);
}

std::vector<PlayerJob> PlayerJob::GetAllJobs() {
  std::vector<PlayerJob> jobs;
  for (const auto* job : JobInfo::Jobs()) jobs.emplace_back(*job);
  return jobs;
}

uint32_t PlayerJob::JobId() const { return row->id(); }
uint32_t PlayerJob::MaxLevel() const { return row->max_lv(); }
const std::string& PlayerJob::Name() const { return master::MasterUtil::GetText(row->text_name()); }
const std::string& PlayerJob::ShortName() const { return master::MasterUtil::GetText(row->text_short_name()); }
const std::string& PlayerJob::Description() const { return master::MasterUtil::GetText(row->text_description()); }
master::Rows<pmaster::JobSkill> PlayerJob::JobSkills() const { return master::MasterCache::GetJobSkills(JobId()); }

master::List<pmaster::JobLvGroup> PlayerJob::JobLvGroup() const {
  return master::Where(master::MasterCache::GetJobLvGroups(row->job_lv_group_id()),
                       [this](const pmaster::JobLvGroup& level) { return level.lv() <= MaxLevel(); });
}

std::vector<PlayerJob::UnlockCriteria> PlayerJob::UnlockCriterias() const {
  std::vector<UnlockCriteria> criteria{{row->unlock_job_id_1(), row->unlock_job_lv1()},
                                       {row->unlock_job_id_2(), row->unlock_job_lv2()}};
  std::erase_if(criteria, [](const UnlockCriteria& each) { return each.jobId == 0; });
  return criteria;
}

engine::CheckedShared<const puser::Job> PlayerJob::Status() const {
  return app::FindRecord(app::StoredContext::Instance().Get<proto::StoredJob>(), JobId());
}

bool PlayerJob::CanLearn() const {
  return std::ranges::all_of(UnlockCriterias(),
                             [](const UnlockCriteria& each) { return LevelOfJob(each.jobId) >= each.jobLv; });
}

bool PlayerJob::IsCurrentJob() const { return JobId() == CurrentJobId(); }
uint32_t PlayerJob::Level() const { return LevelOfJob(JobId()); }

int64_t PlayerJob::TotalExp() const {
  const uint32_t current = Level();
  int64_t total = 0;
  for (const auto* level : JobLvGroup()) {
    if (level->lv() < current) total += level->required_exp();
  }
  return total;
}

int64_t PlayerJob::CurrentLevelExp() const {
  // The level may have taken less when the player reached it.
  const auto status = Status();
  return status ? std::max<int64_t>(static_cast<int64_t>(status->exp()) - TotalExp(), 0) : 0;
}

uint32_t PlayerJob::NextLevelRequiredExp() const {
  const auto level =
      master::FirstWith<&pmaster::JobLvGroup::id, &pmaster::JobLvGroup::lv>(row->job_lv_group_id(), Level());
  return level ? level->required_exp() : 0;
}

double PlayerJob::CurrentLevelExpRate() const {
  if (IsMaxLevel()) return 1;
  const uint32_t required = NextLevelRequiredExp();
  return required == 0 ? 0 : static_cast<double>(CurrentLevelExp()) / required;
}

std::vector<std::shared_ptr<const puser::JobSkill>> PlayerJob::LearnedSkills() const {
  std::vector<std::shared_ptr<const puser::JobSkill>> learned;
  for (const auto& [id, skill] : app::StoredContext::Instance().Get<proto::StoredJobSkill>()) {
    if (skill->job_id() == JobId() && JobSkillUtil::HasLearned(skill.get())) learned.push_back(skill);
  }
  return learned;
}

int64_t PlayerJob::JobPointsAt(uint32_t reached) const {
  int64_t total = 0;
  for (const auto* level : JobLvGroup()) {
    if (level->lv() <= reached) total += level->jp();
  }
  return total;
}

int64_t PlayerJob::UsedJobPoint() const {
  int64_t used = 0;
  for (const auto& learned : LearnedSkills()) {
    if (const auto skill = master::Find<pmaster::JobSkill>(learned->skill_id())) used += skill->job_point();
  }
  return used;
}

uint64_t ResetItemQuantity() {
  const auto rows = master::ItemMaster::FindAllByType(proto::ItemCategory::JobSkillReset);
  if (rows.empty()) return 0;
  return app::GetItemQuantity(app::StoredContext::Instance(), proto::RewardItemCategory::Item, rows.front()->id());
}

}  // namespace character
