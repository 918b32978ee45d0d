#include "features/character/jobs/rules/guide_status.h"

#include "master/master_util.h"

namespace character {

bool GuideStatus::IsEnableSkillAcquisition() const {
  if (guide != scene::CharacterJobArgs::GuideMode::SkillAcquisition || isTutorial || isHidden) return false;
  return learnedSkillCount <= master::MasterUtil::GetConstantValue<int32_t>("job_skill_navigation_disable_value", 5);
}

}  // namespace character
