// The black that opens and closes a battle. It is inactive while the screen is clear, and follows the battle's speed.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"
#include "engine/ui/image.h"

namespace battle {

class ScreenFadeView : public engine::Component {
 public:
  void SetFade() { SetOpacity(1); }
  // Each starts from the far end, unless the screen is at its goal already.
  engine::Task<> FadeIn(float seconds) { return Fade(this, 1, seconds); }   // to black
  engine::Task<> FadeOut(float seconds) { return Fade(this, 0, seconds); }  // from black

 private:
  static engine::Task<> Fade(engine::Weak<ScreenFadeView> view, float goal, float seconds);
  void SetOpacity(float opacity);

  engine::Ref<engine::Image> fadeImage{this, "fadeImage"};
};

}  // namespace battle
