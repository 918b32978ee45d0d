// A group of the battle screen's menus that slides in while a wave is fought and out at its end.

#pragma once

#include "engine/tween/tween.h"
#include "features/battle/hud/hud_widget.h"

namespace battle {

class MenuTween : public HudWidget {
 public:
  engine::Task<> PlayMenuTween(bool isEnter);
  void SkipMenuTween(bool isEnter);  // tells nobody

  // At the start of each slide: true when it enters.
  rx::Observable<bool> ObserveSlide() const { return slides; }

 private:
  void Show(float value);

  engine::Setting<glm::vec2> exitOffset{this, "exitOffset"};
  engine::Setting<float> enterDelayTime{this, "enterDelayTime"};
  engine::Setting<float> exitDelayTime{this, "exitDelayTime"};
  rx::Subject<bool> slides;
  rx::SerialDisposable sliding;
  float shown = 1;
};

}  // namespace battle
