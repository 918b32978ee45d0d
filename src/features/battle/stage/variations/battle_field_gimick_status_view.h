// The panel of an escort battle: the life of the escorted character, and a cast gauge for each round of waves.

#pragma once

#include <optional>

#include "features/battle/hud/gauges/label_effect.h"
#include "features/battle/hud/gauges/status_gauge_view.h"
#include "features/battle/hud/gauges/tween_active_timer_view.h"
#include "features/battle/stage/variations/battle_field_skill_view.h"

namespace battle {

class BattleCharacterData;
class Life;

class BattleFieldGimickStatusView : public HudWidget {
 public:
  void Setup(const BattleCharacterData& data, int roundNum);
  void SetHp(const Life& life);
  void SetStatusMessage(const std::string& text);  // for a few seconds

  void SetCurrentRound(int round);
  BattleFieldSkillView& Round(int round) const;  // throws ArgumentOutOfRange for an unknown round

 private:
  void LateUpdate() override;
  void Disabled() override;

  engine::Ref<engine::Text> playerName{this, "playerName"}, statusMessage{this, "statusMessage"};
  engine::Ref<engine::Text> currentHp{this, "currentHp"}, maxHp{this, "maxHp"};
  engine::Ref<StatusGaugeView> hpGauge{this, "hpGauge"};
  engine::Ref<TweenActiveTimerView> damageReaction{this, "damageReaction"};
  engine::Ref<engine::SceneObject> transformCastSkillParent{this, "transformCastSkillParent"};
  engine::Template<BattleFieldSkillView> prefabBattleFieldSkillView{this, "prefabBattleFieldSkillView"};

  std::vector<engine::Weak<BattleFieldSkillView>> listSkillView;
  std::optional<LabelEffect> effectHp;
  float messageTime = 0;
};

}  // namespace battle
