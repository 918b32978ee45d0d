// "shortcut": logs the player in without a touch and leads back to where it was called. For who works on a screen
// behind the title.

#pragma once

#include "scene/navigation/scene.h"

namespace home {

class Shortcut : public scene::Scene {
 public:
  using Scene::Scene;
  // After the start of the title, which it shows.
  engine::Task<> PostAsync(scene::RootBehaviour& root) override;
};

}  // namespace home
