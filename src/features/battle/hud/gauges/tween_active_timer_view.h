// Shakes a panel for a moment after a hit. The layout must place the panel by "@rect", not in a box.

#pragma once

#include "features/battle/hud/hud_widget.h"

namespace battle {

class TweenActiveTimerView : public HudWidget {
 public:
  void Initialize();
  void Set() { timer = time; }
  bool IsPlaying() const { return timer > 0; }

 private:
  void LateUpdate() override;

  engine::Setting<float> time{this, "time", 0.3f};
  float timer = 0;
};

}  // namespace battle
