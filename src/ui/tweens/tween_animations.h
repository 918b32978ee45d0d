// Plays all animations of its object and below together, and hides the object when the last one is over.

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
