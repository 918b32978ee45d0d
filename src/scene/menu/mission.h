#pragma once

#include "scene/navigation/scene.h"

namespace scene {

// "mission" opens only on tabs that it has.
class Mission : public Scene {
 public:
  explicit Mission(Visit visit);
};

}  // namespace scene
