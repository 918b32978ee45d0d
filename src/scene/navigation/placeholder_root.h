// Stands where a screen isn't built yet: it takes any scene, says which one it is and leads back.

#pragma once

#include "scene/navigation/root_behaviour.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace scene {

class PlaceholderRootBehaviour : public RootBehaviour {
 public:
  PlaceholderRootBehaviour();
  engine::Task<> StartAsync(Scene& scene) override;

 private:
  engine::Ref<engine::Text> name;
  engine::Ref<engine::Button> back;
};

}  // namespace scene
