// The root of every screen: it gets its scene from the router and starts the screen.
//
//   class ShopRootBehaviour : public scene::RootBehaviour {
//     engine::Task<> StartAsync(scene::Scene& scene) override;
//   };
//
// The mask stays until the start is done. If it fails or is refused, the router tells the player and leaves the scene.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"
#include "scene/navigation/scene.h"

namespace scene {

class RootBehaviour : public engine::Component {
 public:
  // Waits that lead out of the scene end with it, so `scene` is there for the whole start.
  virtual engine::Task<> StartAsync(Scene& scene) = 0;

 protected:
  void Attached(bool isCopy) override;

 private:
  engine::Task<> RunAsync(Scene& scene);
};

// For scenes that do all the work themselves.
class BlankRootBehaviour : public RootBehaviour {
 public:
  engine::Task<> StartAsync(Scene&) override { return engine::Finished(); }
};

}  // namespace scene
