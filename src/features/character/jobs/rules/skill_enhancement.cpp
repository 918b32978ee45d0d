#include "features/character/jobs/rules/skill_enhancement.h"

#include "app/text/number_text.h"
#include "pmaster/job.pb.h"
#include "puser/player.pb.h"

namespace character {

bool CanPayEnhancement(const pmaster::JobSkillLvGroup& price, const puser::Player& player, uint32_t jobLevel) {
  return player.red_skill_point() >= price.red_skill_point() && player.blue_skill_point() >= price.blue_skill_point() &&
         player.dodo() >= price.required_dodo() && jobLevel >= price.unlock_job_lv();
}

uint32_t SuccessPercent(const pmaster::JobSkillLvGroup& price) { return app::WholePercent(price.success_rate()); }

std::string FormatPointText(uint64_t own, uint64_t use) {
  const std::string owned = app::ToCommaString(own);
  return (own < use ? "<color=#FF0000>" + owned + "</color>" : owned) + " / " + app::ToCommaString(use);
}

}  // namespace character
