// The dark spot under a character. It lies on the ground if there is any below, else at the model's feet.

#pragma once

#include "engine/graphics/renderer.h"
#include "engine/scene/scene_object.h"
#include "figures/models/character_kinds.h"

namespace engine {
class BlobShadow;
}

namespace figures {

class CharacterShadow : public engine::Component {
 public:
  // It is shown while `body` is, below `positionBase`.
  static CharacterShadow& Create(engine::Renderer& body, engine::SceneObject& positionBase,
                                 DamageTargetPositionType size);

 private:
  void LateUpdate() override;

  engine::Weak<engine::BlobShadow> spot;
  engine::Weak<engine::Renderer> body;
  engine::Weak<engine::SceneObject> positionBase;
  float opacity = 0;
  std::optional<glm::vec3> placedAt;
  std::optional<float> groundHeight;
};

}  // namespace figures
