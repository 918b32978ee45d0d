/*
 * Drives the panels of the bosses: HP gauge and number, skill cast, break gauge and damage
 * reactions. StatusBossRootView picks a panel by the boss's index and passes the time of the
 * battle logic on to its panels. The HP number is separate: each panel advances it in LateUpdate
 * with frame time, once Setup has created the effect.
 */
#include "features/battle/hud/sub_status/sub_status_boss_view.h"

#include "app/text/number_text.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/battle/state/rules/battle_character_data.h"

namespace battle {

SubStatusViewEnemy& SubStatusBossEnemyView::Setup(const BattleCharacterData& character) {
  SetupEnemy(character, character.characterName);
  gauge->Setup(character);
  hpMax->SetText(app::ToCommaString(character.hp.Max()));
  // Created anew in each Setup, so the number starts at this boss's HP instead of counting from
  // the previous one. It takes the gauge's animation time to keep the number in step with the bar.
  effectHp.emplace(*hpValue, character.hp.Current(), gauge->HpGauge().GetBackGaugeAnimationTime());
  skillCastView->Initialize();
  damageReaction->Initialize();
  breakDamageReaction->Initialize();
  return *this;
}

// Unlike the base class, death does not hide the panel: the request alone decides that, and death
// only lowers the opacity.
void SubStatusBossEnemyView::ShowVisibility(bool requested, bool alive) {
  Object().SetActive(requested);
  SetAlpha(alive ? 1 : 0.4f);
}

void SubStatusBossEnemyView::LateUpdate() {
  if (effectHp) effectHp->Update(FrameSeconds());
}

void SubStatusBossEnemyView::SetHp(uint8_t, const Life& hp) {
  // Compared before SetRatio replaces the old value. An equal ratio also sets the reaction, so a
  // hit too small to move the gauge still shows.
  if (gauge->HpGauge().GetRatio() >= hp.DisplayRatio()) damageReaction->Set();
  gauge->HpGauge().SetRatio(hp.DisplayRatio(), false);
  hpMax->SetText(app::ToCommaString(hp.Max()));
  if (effectHp) effectHp->Set(hp.Current());
}

void SubStatusBossEnemyView::SetCastSkill(const std::string& name, float seconds, bool isSubDamage,
                                          figures::CastEffectType type) {
  skillCastView->Cast(name, seconds, isSubDamage, type);
}

void SubStatusBossEnemyView::SetBreakPoint(float ratio, bool isImmediate) {
  // The old ratio is needed here, so this comes before the base call that overwrites it. A rising
  // ratio sets no reaction.
  if (ratio <= breakGauge->GetRatio()) breakDamageReaction->Set();
  SubStatusViewEnemy::SetBreakPoint(ratio, isImmediate);
}

void SubStatusBossEnemyView::UpdateView(float dt) {
  skillCastView->UpdateCast(dt);
  SubStatusViewEnemy::UpdateView(dt);
}

SubStatusViewEnemy& StatusBossRootView::Setup(int index, const BattleCharacterData& character) {
  // A negative index turns into a huge unsigned value, so the one check below rejects both -1 and,
  // with three panels, 3.
  const auto slot = static_cast<size_t>(index);
  if (slot >= listSubStatusBoss.size()) {
    throw engine::InvalidOperation(
        engine::Format("The current Wave has more bosses than {0}.", listSubStatusBoss.size()));
  }
  return listSubStatusBoss[slot]->Setup(character);
}

void StatusBossRootView::UpdateView(float dt) {
  for (const auto panel : listSubStatusBoss) panel->UpdateView(dt);
}

}  // namespace battle
