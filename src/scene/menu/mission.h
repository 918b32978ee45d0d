#pragma once

#include "scene/navigation/scene.h"

namespace scene {

// "mission" ignores requests for tabs that the screen lacks.
class Mission : public Scene {
 public:
  explicit Mission(Visit visit);
};

}  // namespace scene
