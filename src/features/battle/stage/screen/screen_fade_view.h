// Fades the battle screen to and from black at the battle's speed. The view is inactive while the screen is clear.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"
#include "engine/ui/image.h"

namespace battle {

class ScreenFadeView : public engine::Component {
 public:
  void SetFade() { SetOpacity(1); }
  // Each fade starts at the opposite end, unless the screen has reached its goal already.
  engine::Task<> FadeIn(float seconds) { return Fade(this, 1, seconds); }   // to black
  engine::Task<> FadeOut(float seconds) { return Fade(this, 0, seconds); }  // from black

 private:
  static engine::Task<> Fade(engine::Weak<ScreenFadeView> view, float goal, float seconds);
  void SetOpacity(float opacity);

  engine::Ref<engine::Image> fadeImage{this, "fadeImage"};
};

}  // namespace battle
