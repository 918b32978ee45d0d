#include "features/home/field/field_physics.h"

#include "engine/geometry/collider_util.h"
#include "engine/geometry/physics.h"
#include "engine/scene/layers.h"
#include "engine/scene/scene_object.h"
#include "engine/values/mix.h"

namespace home {

uint32_t GroundLayerMask() { return engine::LayerMask({"Ground"}); }

std::optional<float> GroundProbe::HeightAt(const glm::vec3& point) const {
  const auto hit =
      engine::Raycast({point + glm::vec3(0, above, 0)}, length, GroundLayerMask(), engine::Triggers::Ignored);
  return hit ? std::optional(hit->point.y) : std::nullopt;
}

glm::vec3 GroundProbe::KeepOnGround(const glm::vec3& from, glm::vec3 step) const {
  if (step.x != 0 && !HeightAt(from + glm::vec3(step.x, 0, 0))) step.x = 0;
  if (step.z != 0 && !HeightAt(from + glm::vec3(0, 0, step.z))) step.z = 0;
  return step;
}

glm::vec3 GroundProbe::FollowGround(const glm::vec3& from, glm::vec3 step) const {
  step.y = HeightAt(from + glm::vec3(step.x, 0, step.z)).value_or(from.y) - from.y;
  return step;
}

glm::vec3 FlatDirection(const glm::vec3& way) {
  const glm::vec3 flat(way.x, 0, way.z);
  return glm::dot(flat, flat) > 1e-12f ? glm::normalize(flat) : glm::vec3(0);
}

bool TurnTowards(engine::Transform& transform, const glm::quat& target, float share) {
  constexpr float kLeastCosineToWalk = 0.7f;
  const bool mayWalk = glm::dot(transform.Forward(), target * glm::vec3(0, 0, 1)) >= kLeastCosineToWalk;
  transform.SetRotation(engine::Mix(transform.Rotation(), target, std::min(share, 1.f)));
  return mayWalk;
}

engine::SceneObject* TaggedOwner(const engine::Collider& collider, std::string_view tag) {
  for (engine::SceneObject* const object : {&collider.Object(), collider.Object().Parent()}) {
    if (object && object->Tag() == tag) return object;
  }
  return nullptr;
}

engine::CapsuleCollider& AttachCapsule(engine::SceneObject& target, const engine::CapsuleCollider* base) {
  auto& capsule = target.Add<engine::CapsuleCollider>();
  capsule.center = {0, 0.75f, 0};
  capsule.radius = kCharacterRadius;
  capsule.height = 1.5f;
  if (base) engine::ColliderUtil::Copy(capsule, *base);
  return capsule;
}

}  // namespace home
