// Stands where a screen isn't built yet: it takes any scene, says so and leads back.

#pragma once

#include "scene/navigation/root_behaviour.h"

namespace engine {
class Button;
}  // namespace engine

namespace scene {

class PlaceholderRootBehaviour : public RootBehaviour {
 public:
  PlaceholderRootBehaviour();
  engine::Task<> StartAsync(Scene& scene) override;

 private:
  engine::Ref<engine::Button> back;
};

}  // namespace scene
