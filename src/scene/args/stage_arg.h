#pragma once

#include "scene/navigation/transition.h"

namespace scene {

// "intro_loading" and "tutorial_loading": the stage to load.
struct StageArg : SceneArg {
  explicit StageArg(uint32_t stageId) : stageId(stageId) {}
  uint32_t stageId;
};

}  // namespace scene
