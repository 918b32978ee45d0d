/*
 * Shows the cast of one round and keeps a completed gauge opaque, even when its round isn't the
 * current one.
 */
#include "features/battle/stage/variations/battle_field_skill_view.h"

namespace battle {

void BattleFieldSkillView::SetCurrent(bool value) {
  constexpr float kInactiveAlpha = 0.5f;
  objCurrent->SetActive(value);
  SetAlpha(value || IsSucsess() ? 1 : kInactiveAlpha);
}

void BattleFieldSkillView::SkillSuccess() {
  SetCastRatio(1);
  objCompleted->Object().SetActive(true);
  SetAlpha(1);
}

}  // namespace battle
