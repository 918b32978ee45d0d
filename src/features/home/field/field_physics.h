// Physics for walking characters: the ground, and colliders for bodies. Lengths are in metres.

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

// The layer of floors and walls.
uint32_t GroundLayerMask();

// Finds the ground with a vertical ray, which starts `above` a point and is `length` long.
struct GroundProbe {
  std::optional<float> HeightAt(const glm::vec3& point) const;
  // Removes the part of a step that would leave the ground, so that a character slides along an edge.
  glm::vec3 KeepOnGround(const glm::vec3& from, glm::vec3 step) const;
  // Adds the change in ground height to a step.
  glm::vec3 FollowGround(const glm::vec3& from, glm::vec3 step) const;

  float above, length;
};

// Returns the horizontal direction, with length 1; zero for a vertical or empty vector.
glm::vec3 FlatDirection(const glm::vec3& way);

// Turns a part of the way to `target`; `share` 1 is all of it. Returns false if the character faced too far away to
// walk yet.
bool TurnTowards(engine::Transform& transform, const glm::quat& target, float share);

// Returns the character that owns the collider: its object or the parent, if it has this tag. Null otherwise.
engine::SceneObject* TaggedOwner(const engine::Collider& collider, std::string_view tag);

// Adds a copy of `base`, or a capsule of a person's size.
engine::CapsuleCollider& AttachCapsule(engine::SceneObject& target, const engine::CapsuleCollider* base = nullptr);

}  // namespace home
