/*
 * Writes clear times as text for the pages after a battle. The ordinary page works in whole
 * seconds, while the two time-attack pages take milliseconds and ask TimeAttackUtil how many
 * decimal places the ranking of these contents uses. Setup does all the work, from values already
 * in the model.
 */
#include "features/battle/results/pages/time_pages.h"

#include "engine/text/format.h"
#include "features/battle/results/rules/time_attack_util.h"

namespace battle {

PageFlow ClearTimePage::Setup(const BattleResultModel& model) {
  const uint32_t seconds = model.clear.clear_time();
  // Minutes don't roll over into hours: 125 seconds gives "2:05", and 3725 gives "62:05".
  clearTime->SetText(engine::Format("{0:0}:{1:00}", seconds / 60, seconds % 60));
  return {.shouldWait = model.battleType != proto::ContentsType::Tower};
}

PageFlow TimeAttackClearTimePage::Setup(const BattleResultModel& model) {
  const uint32_t digits = TimeAttackUtil::GetMinorityDigitFromContents(model.contentsId);
  clearTime->SetText(TimeAttackUtil::ToTimeString(model.clear.clear_time_millisecond(), digits));
  return {};
}

PageFlow TimeAttackBestTimePage::Setup(const BattleResultModel& model) {
  const uint32_t digits = TimeAttackUtil::GetMinorityDigitFromContents(model.contentsId);
  uint32_t oldBest = model.clear.before().fastest_clear_time();
  // The cast makes values above the int32_t range count as missing, just like 0: 4294967295
  // becomes -1. If the provisional time is missing too, it is 0 and appears as dashes.
  if (static_cast<int32_t>(oldBest) <= 0)
    oldBest = TimeAttackUtil::GetProvisionalTime(model.contentsId, model.clear.stage_id());
  beforeBestTime->SetText(TimeAttackUtil::ToTimeString(oldBest, digits));
  afterBestTime->SetText(TimeAttackUtil::ToTimeString(model.clear.after().fastest_clear_time(), digits));
  return {};
}

}  // namespace battle
