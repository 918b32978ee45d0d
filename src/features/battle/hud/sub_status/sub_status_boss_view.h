// The panels of the bosses at the top of the screen. The panel of a dead boss stays and is dimmed.

#pragma once

#include <optional>

#include "features/battle/hud/gauges/label_effect.h"
#include "features/battle/hud/gauges/skill_cast_view.h"
#include "features/battle/hud/gauges/tween_active_timer_view.h"
#include "features/battle/hud/sub_status/sub_status_enemy_view.h"

namespace battle {

class SubStatusBossEnemyView : public SubStatusViewEnemy {
 public:
  SubStatusViewEnemy& Setup(const BattleCharacterData& character);

  void SetPosition(glm::vec2) override {}
  void UpdateNameAlpha(bool) override {}
  void SetHp(uint8_t index, const Life& hp) override;
  void SetCastSkill(const std::string& name, float seconds, bool isSubDamage, figures::CastEffectType type) override;
  void ResetCastSkill() override { skillCastView->Cancel(); }
  void SetBreakPoint(float ratio, bool isImmediate) override;
  void UpdateView(float dt) override;

 private:
  void LateUpdate() override;
  void ShowVisibility(bool requested, bool alive) override;

  engine::Ref<SubStatusEnemyGauge> gauge{this, "gauge"};
  engine::Ref<engine::Text> hpValue{this, "hpValue"};
  engine::Ref<engine::Text> hpMax{this, "hpMax"};
  engine::Ref<TweenActiveTimerView> damageReaction{this, "damageReaction"};
  engine::Ref<TweenActiveTimerView> breakDamageReaction{this, "breakDamageReaction"};
  engine::Ref<SkillCastView> skillCastView{this, "skillCastView"};
  std::optional<LabelEffect> effectHp;
};

class StatusBossRootView : public HudWidget {
 public:
  // Throws InvalidOperation if there are more bosses than panels.
  SubStatusViewEnemy& Setup(int index, const BattleCharacterData& character);
  void UpdateView(float dt);  // updates the cast and break gauges

 private:
  engine::RefList<SubStatusBossEnemyView> listSubStatusBoss{this, "listSubStatusBoss", 3};
};

}  // namespace battle
