// Where a character's body and head face.

#pragma once

#include "engine/animation/bone_controller.h"
#include "engine/scene/scene_object.h"
#include "engine/task/task.h"
#include "figures/actions/command_provider.h"

namespace battle {

// Of length 1, or zero for a vector that is vertical.
glm::vec3 HorizontalDirection(const glm::vec3& vector);

// `interpolate` is the share of the remaining angle that is turned: at once, or each sixtieth of a second.
class CharacterDirection final : public figures::ICharacterDirection {
 public:
  explicit CharacterDirection(engine::SceneObject& model) : model(model) {}

  glm::vec3 GetDirection() const override;
  glm::vec3 GetDirectionToPosition(const glm::vec3& position) const override;
  void TurnTo(const glm::vec3& direction, float interpolate) override;
  void TurnGradually(const glm::vec3& direction, float interpolate);   // called every frame, however long it is
  engine::Task<> TurnToAsync(glm::vec3 direction, float interpolate);  // until it roughly faces that way
  engine::Task<> TurnAndWaitAsync(glm::vec3 direction, float interpolate, float time);  // exactly, after `time`

 private:
  engine::Weak<engine::SceneObject> model;
};

// Does nothing for a model without a bone controller.
class CharacterAim {
 public:
  CharacterAim(engine::SceneObject& head, engine::BoneController* bones);

  engine::SceneObject& Location() const { return *head; }
  void Enable(bool enabled);
  void LookAt(const glm::vec3& point);
  void Reset() { LookAt(head->Transform().Position()); }  // straight ahead

 private:
  engine::LookAtMotor* Motor() const;

  engine::Weak<engine::SceneObject> head;
  engine::Weak<engine::BoneController> bones;
};

}  // namespace battle
