#pragma once

#include "scene/navigation/transition.h"

namespace scene {

// The place in the tutorials of the first play. The sequence moves it on.
struct TutorialSequenceArg : SceneArg {
  explicit TutorialSequenceArg(uint32_t step = 0) : step(step) {}
  uint32_t step;
  size_t index = 0;  // within the step
  int attempts = 0;  // to begin again where a tutorial has failed
};

}  // namespace scene
