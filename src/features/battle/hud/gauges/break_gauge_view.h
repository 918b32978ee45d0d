// The break points of an enemy or, during a break, the time until it recovers.

#pragma once

#include "features/battle/hud/hud_widget.h"

namespace battle {

class BreakGaugeView : public HudWidget {
 public:
  void SetRatio(float ratio, bool isImmediate);
  float GetRatio() const { return toRatio; }

  void SetBreakState(bool broken);
  void SetBreakRecoverTime(float seconds) { recoveryTime = seconds; }
  void SetCurrentRecoveryTime(float seconds);  // 0 ends the break
  void OnUpdateGauge(float dt);                // the recovery gauge stays full until SetCurrentRecoveryTime(0)

 private:
  void Update() override;

  engine::Ref<engine::Image> pointGauge{this, "pointGauge"};
  engine::Ref<engine::Image> recoveryGauge{this, "recoveryGauge"};
  engine::Ref<engine::SceneObject> breakIcon{this, "breakIcon"};
  engine::Setting<float> gaugeAnimationTime{this, "gaugeAnimationTime", 0.5f};

  bool isBreak = false;
  float recoveryTime = 0, elapsedTime = 0;
  float fromRatio = 1, toRatio = 1, remainTime = 0;
};

}  // namespace battle
