// The reaction of a panel to a hit: its object shakes for a moment. It must be placed by "@rect", not by a box.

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
