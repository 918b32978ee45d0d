// The ground and the bodies of a field. Lengths are in metres.

#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>
#include <optional>
#include <string_view>

namespace engine {
class CapsuleCollider;
class Collider;
class SceneObject;
class Transform;
}  // namespace engine

namespace home {

inline constexpr char kPlayerTag[] = "Player";
inline constexpr char kFieldNpcTag[] = "FieldNpc";
inline constexpr float kCharacterRadius = 0.25f;

// Floors and walls are colliders on this layer.
uint32_t GroundLayerMask();

// A ray straight down, from `above` a point.
struct GroundProbe {
  std::optional<float> HeightAt(const glm::vec3& point) const;
  // Drops the axes on which the step would leave the ground, so that a walker slides along an edge.
  glm::vec3 KeepOnGround(const glm::vec3& from, glm::vec3 step) const;
  // Gives the step the height of the ground where it ends.
  glm::vec3 FollowGround(const glm::vec3& from, glm::vec3 step) const;

  float above, length;
};

// Of length 1 and without height; zero for a vertical or empty way.
glm::vec3 FlatDirection(const glm::vec3& way);

// Turns by `share` towards `target`. False while it faced too far away to walk.
bool TurnTowards(engine::Transform& transform, const glm::quat& target, float share);

// The character with this tag that the collider belongs to: its own object or the parent. Null if neither has the tag.
engine::SceneObject* TaggedOwner(const engine::Collider& collider, std::string_view tag);

// A copy of `base`, or a capsule of a person's size.
engine::CapsuleCollider& AttachCapsule(engine::SceneObject& target, const engine::CapsuleCollider* base = nullptr);

}  // namespace home
