// The scene "shortcut": logs the player in without a tap and returns to the previous scene. Developers use it to start
// directly in a screen.

#pragma once

#include "scene/navigation/scene.h"

namespace home {

class Shortcut : public scene::Scene {
 public:
  using Scene::Scene;
  // Runs after the title has started, which is shown meanwhile.
  engine::Task<> PostAsync(scene::RootBehaviour& root) override;
};

}  // namespace home
