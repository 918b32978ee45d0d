// Position, rotation and scale of a scene object. Coordinates are left-handed: x right, y up, z forward. Angles are in
// degrees.

#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace engine {

class SceneObject;

// Determines an object's local position instead of its transform: the rectangle of a widget.
class Placement {
 public:
  virtual ~Placement() = default;
  virtual glm::vec2 LocalPlace() const = 0;
  virtual void SetLocalPlace(glm::vec2 value) = 0;
  // Called when its sibling index has changed or its parent is about to change.
  virtual void Moved() = 0;
};

class Transform {
 public:
  explicit Transform(SceneObject& object) : object(object) {}

  // Values relative to the parent.
  glm::vec3 LocalPosition() const { return placement ? glm::vec3(placement->LocalPlace(), position.z) : position; }
  void SetLocalPosition(const glm::vec3& value) {
    position = value;
    if (placement) placement->SetLocalPlace(value);
  }
  const glm::quat& LocalRotation() const { return rotation; }
  void SetLocalRotation(const glm::quat& value) { rotation = value; }
  const glm::vec3& LocalScale() const { return scale; }
  void SetLocalScale(const glm::vec3& value) { scale = value; }
  glm::vec3 LocalAngles() const;
  void SetLocalAngles(const glm::vec3& degrees);

  // Values in world coordinates.
  glm::vec3 Position() const;
  void SetPosition(const glm::vec3& value);
  glm::quat Rotation() const;
  void SetRotation(const glm::quat& value);
  glm::vec3 Angles() const;
  void SetAngles(const glm::vec3& degrees);
  glm::vec3 Scale() const;  // approximate for rotated children of a non-uniformly scaled parent
  void SetScale(const glm::vec3& value);

  glm::vec3 Right() const;
  glm::vec3 Up() const;
  glm::vec3 Forward() const;

  glm::mat4 LocalToParent() const;
  glm::mat4 LocalToWorld() const;
  glm::vec3 TransformPoint(const glm::vec3& local) const;
  glm::vec3 InverseTransformPoint(const glm::vec3& world) const;
  glm::vec3 TransformDirection(const glm::vec3& local) const;  // applies the rotation only

  void LookAt(const glm::vec3& target, const glm::vec3& up = {0, 1, 0});

  Placement* GetPlacement() const { return placement; }
  void SetPlacement(Placement* value) { placement = value; }

  // Copies the local values.
  void CopyFrom(const Transform& other);

 private:
  friend class SceneObject;

  const Transform* Parent() const;

  SceneObject& object;
  Placement* placement = nullptr;
  glm::vec3 position{0};
  glm::quat rotation{1, 0, 0, 0};
  glm::vec3 scale{1};
};

// Rotates about z, then x, then y.
glm::quat RotationFromAngles(const glm::vec3& degrees);
// Returns angles from 0 to below 360.
glm::vec3 AnglesOf(const glm::quat& rotation);
glm::quat LookRotation(const glm::vec3& forward, const glm::vec3& up = {0, 1, 0});

}  // namespace engine
