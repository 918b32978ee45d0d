// The skill that a boss is casting, with a gauge that is full when the skill is used. The colour of its frame shows the
// kind of skill.

#pragma once

#include "features/battle/hud/gauges/status_gauge_view.h"
#include "figures/presets/cast_effect_presets.h"

namespace battle {

class SkillCastView : public HudWidget {
 public:
  void Initialize();
  void Cast(std::string name, float seconds, bool isSubDamage, figures::CastEffectType type);
  void UpdateCast(float dt);
  void Cancel();

 private:
  void ShowFrame(figures::CastEffectType type);

  engine::Ref<engine::Text> skillName{this, "skillName"};
  engine::Ref<StatusGaugeView> gauge{this, "gauge"};
  // Visible for skills that also hit waiting characters.
  engine::Ref<engine::SceneObject> subDamageGauge{this, "subDamageGauge"};
  engine::Ref<engine::Graphic> effectFrame{this, "effectFrame"};
  float maxTime = 0, castTime = 0;
};

}  // namespace battle
