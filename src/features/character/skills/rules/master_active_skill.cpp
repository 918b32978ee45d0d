/*
 * Builds the screen form of an active skill from two tables: the skill's own row gives cost, times
 * and tags, the row of its group gives name and icon. Find copies these into a plain struct, while
 * GetSkillModule goes to the master cache at each call with the stored id.
 */
#include "features/character/skills/rules/master_active_skill.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "pmaster/skill.pb.h"

namespace character {

SkillModule MasterActiveSkill::GetSkillModule() const {
  return SkillModule(master::MasterCache::GetSkillModules(activeSkillId));
}

// Trailing zeros are kept: 2.5 becomes "2.50".
std::string MasterActiveSkill::TimeToString(float seconds) { return engine::Format("{0:0.00}", seconds); }

MasterActiveSkill MasterActiveSkillRepository::Find(uint32_t activeSkillId) {
  const auto skill = master::Find<pmaster::ActiveSkill>(activeSkillId);
  if (!skill)
    throw engine::ArgumentError(engine::Format("Master active_skill(id={0}) not found.", activeSkillId),
                                "activeSkillId");
  // The group id comes from the skill's row, so the skill has to be found and checked first.
  const auto group = master::Find<pmaster::ActiveSkillGroup>(skill->active_skill_group_id());
  if (!group) {
    throw engine::ArgumentError(
        engine::Format("Master active_skill_group(id={0} corresponding to master active_skill(id={1}) not found.",
                       skill->active_skill_group_id(), activeSkillId),
        "activeSkillId");
  }
  const auto& name = master::MasterUtil::GetText(group->text_name());
  // The icon path is the group's resource id as decimal text; skills of one group therefore share
  // icon and name.
  return {.activeSkillId = skill->id(),
          .activeSkillGroupId = group->id(),
          .iconAssetPath = std::to_string(group->resource_id()),
          .name = name,
          .description = name,
          .mp = skill->mp(),
          .minCastTime = skill->min_cast_time(),
          .maxCastTime = skill->max_cast_time(),
          .minCoolTime = skill->min_cool_time(),
          .maxCoolTime = skill->max_cool_time(),
          .skillMetaTagIds = {skill->meta_tag_id_1(), skill->meta_tag_id_2(), skill->meta_tag_id_3()}};
}

}  // namespace character
