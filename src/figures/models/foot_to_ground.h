// Keeps its object at the height of the ground below a model.

#pragma once

#include "engine/geometry/physics.h"
#include "engine/scene/layers.h"
#include "figures/models/character_effect_location.h"

namespace figures {

// Returns the nearest collider below in the layer "Ground".
inline std::optional<engine::Hit> FindGroundBelow(const glm::vec3& from, float reach) {
  return engine::Raycast({.origin = from}, reach, engine::LayerMask({"Ground"}), engine::Triggers::Ignored);
}

class FootToGround : public engine::Component {
 public:
  engine::Weak<CharacterEffectLocation> modelLocator;
  engine::Weak<engine::MeshCollider> groundCollider;  // the last ground that was found

 private:
  void LateUpdate() override {
    if (!modelLocator) return;
    constexpr float kReach = 20;
    const auto& spine = modelLocator->GetLocation(LocationType::EffectSpineCenter).Transform();
    const auto ground = FindGroundBelow(spine.Position(), kReach);
    if (!ground) return;
    const glm::vec3 position = Object().Transform().Position();
    Object().Transform().SetPosition({position.x, ground->point.y, position.z});
    groundCollider = dynamic_cast<engine::MeshCollider*>(ground->collider);
  }
};

}  // namespace figures
