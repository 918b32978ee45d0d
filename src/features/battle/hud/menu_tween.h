// A group of menus that slides in when a wave starts and out at its end.

#pragma once

#include "engine/tween/tween.h"
#include "features/battle/hud/hud_widget.h"

namespace battle {

class MenuTween : public HudWidget {
 public:
  engine::Task<> PlayMenuTween(bool isEnter);
  void SkipMenuTween(bool isEnter);  // ObserveSlide doesn't emit

  // Emits at the start of each slide: true when the menus slide in.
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
