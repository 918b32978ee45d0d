#include "features/character/jobs/rules/job_skill_detail.h"

#include "app/text/localized_format_string.h"
#include "engine/errors.h"
#include "features/character/jobs/rules/job_skill.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_repository.h"
#include "master/master_util.h"
#include "master/queries/jobs.h"
#include "pmaster/job.pb.h"

namespace character {
namespace {

SkillModule ModuleOf(const pmaster::JobSkillLv& level) {
  if (level.active_skill_id() != 0) return SkillModule(master::JobSkillMaster::SkillModule(level));
  const auto passive = master::JobSkillMaster::PassiveSkill(level);
  if (!passive)
    throw engine::InvalidOperation(engine::Format("Passive skill not found. id:{0}.", level.passive_skill_id()));
  return SkillModule(*passive, nullptr, /*fromJobSkill=*/true);
}

JobSkillDetail CreateDetail(uint32_t id, uint32_t level) {
  const auto node = master::Find<pmaster::JobSkill>(id);
  const auto row = master::MasterCache::GetJobSkillLv(id, level);
  if (!node || !row)
    throw engine::InvalidOperation(engine::Format("Job skill not found. id:{0}, level:{1}.", id, level));
  return {.isActive = row->active_skill_id() != 0,
          .name = master::MasterUtil::GetText(node->text_name()),
          .level = level,
          .maxLevel = master::MasterCache::GetJobSkillMaxLevel(id),
          .module = ModuleOf(*row),
          .jobSkillLv = row,
          .assetPath = JobSkillIcon(*row)};
}

}  // namespace

SkillModule NotSupportJobSkillDetail() {
  return SkillModule(SkillBlock{app::Term("Job/ActiveSkillNoticeTitle"), app::Term("Job/ActiveSkillNotice")});
}

const JobSkillDetail& JobSkillDetailRepository::Find(uint32_t id, uint32_t level) {
  auto& cache = master::MasterRepository::Derived<JobSkillDetailRepository>().cache;
  const std::pair key{id, std::max(level, 1u)};
  if (!cache.contains(key)) cache.emplace(key, CreateDetail(key.first, key.second));
  return cache.at(key);
}

}  // namespace character
