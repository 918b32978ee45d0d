/*
 * Combines the auras that reach a player and looks up the master row of a job.
 */
#include "features/gvg/war/rules/player/job_skill.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/text/names.h"
#include "master/look_up.h"
#include "pmaster/gvg_building.pb.h"

namespace gvg {

// Allies' auras only raise a rate and opponents' only lower it, starting from 1: allied speed
// values 1.2 and 1.5 give 1.5. An aura from the wrong side has no effect.
void BuffDebuff::Apply(eJobSkillType type, bool isAlly, float value) {
  if (isAlly) {
    if (type == eJobSkillType::SpeedUp) speedUpRate = std::max(speedUpRate, value);
    if (type == eJobSkillType::HpHealQuick) hpHealQuickRate = std::max(hpHealQuickRate, value);
    if (type == eJobSkillType::MpHealQuick) mpHealQuickRate = std::max(mpHealQuickRate, value);
  } else {
    if (type == eJobSkillType::SpeedDown) speedDownRate = std::min(speedDownRate, value);
    if (type == eJobSkillType::HealCancel) recoverCancel = true;
  }
}

const pmaster::GvgJob& GvgJobSkill::GetJob(eJob job) {
  if (const auto row = master::OnlyWith<&pmaster::GvgJob::job_id>(static_cast<uint32_t>(job))) return *row;
  throw engine::ArgumentError("Job not found. job:" + engine::EnumName(job) + ".", "job");
}

}  // namespace gvg
