#pragma once

#include "scene/navigation/transition.h"

namespace scene {

class Scenario;

// "adventure" and "tutorial_adventure"
struct AdventureArg : SceneArg {
  std::shared_ptr<const Scenario> scenario;
  bool isAuto = false;
  uint32_t stageMasterId = 0;  // in a tutorial: the stage that is cleared with it
};

}  // namespace scene
