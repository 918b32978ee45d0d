// Plays all animations on and below its object together, and hides the object at the end.

#pragma once

#include "engine/scene/component.h"

namespace ui {

class TweenAnimations : public engine::Component {
 public:
  void Play();
  void Stop();

 protected:
  void Update() override;
};

}  // namespace ui
