#include "engine/scene/transform.h"

#include <glm/geometric.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/trigonometric.hpp>

#include "engine/scene/scene_object.h"

namespace engine {
namespace {

constexpr glm::vec3 kRight{1, 0, 0}, kUp{0, 1, 0}, kForward{0, 0, 1};

float Turn(float radians) {
  const float degrees = glm::degrees(radians);
  return degrees < 0 ? degrees + 360 : degrees;
}

// Returns 0 for components with a zero scale, which maps all points to the origin.
glm::vec3 Divide(const glm::vec3& a, const glm::vec3& b) {
  return {b.x == 0 ? 0 : a.x / b.x, b.y == 0 ? 0 : a.y / b.y, b.z == 0 ? 0 : a.z / b.z};
}

}  // namespace

glm::quat RotationFromAngles(const glm::vec3& degrees) {
  const glm::vec3 angles = glm::radians(degrees);
  return glm::angleAxis(angles.y, kUp) * glm::angleAxis(angles.x, kRight) * glm::angleAxis(angles.z, kForward);
}

glm::vec3 AnglesOf(const glm::quat& rotation) {
  const glm::vec3 right = rotation * kRight, up = rotation * kUp, forward = rotation * kForward;
  const float x = std::atan2(-forward.y, std::hypot(forward.x, forward.z));
  // If the object looks straight up or down, rotations about y and z are equivalent; all of it is returned as y.
  constexpr float kStraight = 0.99999f;
  if (std::abs(forward.y) > kStraight) return {Turn(x), Turn(std::atan2(-right.z, right.x)), 0};
  return {Turn(x), Turn(std::atan2(forward.x, forward.z)), Turn(std::atan2(right.y, up.y))};
}

glm::quat LookRotation(const glm::vec3& forward, const glm::vec3& up) {
  if (glm::dot(forward, forward) == 0) return {1, 0, 0, 0};
  const glm::vec3 z = glm::normalize(forward);
  glm::vec3 x = glm::cross(up, z);
  // If the object looks along `up`, any right vector is valid.
  if (glm::dot(x, x) < 1e-12f) x = glm::cross(std::abs(z.y) < 0.9f ? kUp : kForward, z);
  x = glm::normalize(x);
  return glm::quat_cast(glm::mat3(x, glm::cross(z, x), z));
}

const Transform* Transform::Parent() const {
  const SceneObject* const parent = object.Parent();
  return parent ? &parent->Transform() : nullptr;
}

glm::vec3 Transform::LocalAngles() const { return AnglesOf(rotation); }
void Transform::SetLocalAngles(const glm::vec3& degrees) { rotation = RotationFromAngles(degrees); }

glm::vec3 Transform::Position() const {
  const Transform* const parent = Parent();
  return parent ? parent->TransformPoint(LocalPosition()) : LocalPosition();
}

void Transform::SetPosition(const glm::vec3& value) {
  const Transform* const parent = Parent();
  SetLocalPosition(parent ? parent->InverseTransformPoint(value) : value);
}

glm::quat Transform::Rotation() const {
  const Transform* const parent = Parent();
  return parent ? parent->Rotation() * rotation : rotation;
}

void Transform::SetRotation(const glm::quat& value) {
  const Transform* const parent = Parent();
  rotation = parent ? glm::inverse(parent->Rotation()) * value : value;
}

glm::vec3 Transform::Angles() const { return AnglesOf(Rotation()); }
void Transform::SetAngles(const glm::vec3& degrees) { SetRotation(RotationFromAngles(degrees)); }

glm::vec3 Transform::Scale() const {
  const Transform* const parent = Parent();
  return parent ? parent->Scale() * scale : scale;
}

void Transform::SetScale(const glm::vec3& value) {
  const Transform* const parent = Parent();
  scale = parent ? Divide(value, parent->Scale()) : value;
}

glm::vec3 Transform::Right() const { return Rotation() * kRight; }
glm::vec3 Transform::Up() const { return Rotation() * kUp; }
glm::vec3 Transform::Forward() const { return Rotation() * kForward; }

glm::mat4 Transform::LocalToParent() const {
  const glm::mat3 turned = glm::mat3_cast(rotation);
  return {glm::vec4(turned[0] * scale.x, 0), glm::vec4(turned[1] * scale.y, 0), glm::vec4(turned[2] * scale.z, 0),
          glm::vec4(LocalPosition(), 1)};
}

glm::mat4 Transform::LocalToWorld() const {
  const Transform* const parent = Parent();
  return parent ? parent->LocalToWorld() * LocalToParent() : LocalToParent();
}

glm::vec3 Transform::TransformPoint(const glm::vec3& local) const {
  const glm::vec3 inParent = LocalPosition() + rotation * (scale * local);
  const Transform* const parent = Parent();
  return parent ? parent->TransformPoint(inParent) : inParent;
}

glm::vec3 Transform::InverseTransformPoint(const glm::vec3& world) const {
  const Transform* const parent = Parent();
  const glm::vec3 inParent = parent ? parent->InverseTransformPoint(world) : world;
  return Divide(glm::inverse(rotation) * (inParent - LocalPosition()), scale);
}

glm::vec3 Transform::TransformDirection(const glm::vec3& local) const { return Rotation() * local; }

void Transform::LookAt(const glm::vec3& target, const glm::vec3& up) {
  SetRotation(LookRotation(target - Position(), up));
}

void Transform::CopyFrom(const Transform& other) {
  position = other.position;
  rotation = other.rotation;
  scale = other.scale;
}

}  // namespace engine
