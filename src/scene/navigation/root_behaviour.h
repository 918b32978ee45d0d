// The base class for the root of every screen. The router passes it the scene, and it starts the screen:
//
//   class ShopRootBehaviour : public scene::RootBehaviour {
//     engine::Task<> StartAsync(scene::Scene& scene) override;
//   };
//
// The screen is masked until the start has completed. If it fails or is refused, the router shows a message and leaves
// the scene.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"
#include "scene/navigation/scene.h"

namespace scene {

class RootBehaviour : public engine::Component {
 public:
  // The task is cancelled when the scene ends, so `scene` is valid for the whole start.
  virtual engine::Task<> StartAsync(Scene& scene) = 0;

 protected:
  void Attached(bool isCopy) override;

 private:
  engine::Task<> RunAsync(Scene& scene);
};

// For scenes whose own class does all the work.
class BlankRootBehaviour : public RootBehaviour {
 public:
  engine::Task<> StartAsync(Scene&) override { return engine::Finished(); }
};

}  // namespace scene
