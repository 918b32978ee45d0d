// The directions in which a character's body and head face.

#pragma once

#include "engine/animation/bone_controller.h"
#include "engine/scene/scene_object.h"
#include "engine/task/task.h"
#include "figures/actions/command_provider.h"

namespace battle {

// Returns a horizontal vector of length 1, or 0 for a vertical vector.
glm::vec3 HorizontalDirection(const glm::vec3& vector);

// `interpolate` is the share of the remaining angle that the character turns: at once in TurnTo, and in each sixtieth
// of a second in the other functions.
class CharacterDirection final : public figures::ICharacterDirection {
 public:
  explicit CharacterDirection(engine::SceneObject& model) : model(model) {}

  glm::vec3 GetDirection() const override;
  glm::vec3 GetDirectionToPosition(const glm::vec3& position) const override;
  void TurnTo(const glm::vec3& direction, float interpolate) override;
  void TurnGradually(const glm::vec3& direction, float interpolate);  // call in each frame
  // Turns until the character roughly faces `direction`.
  engine::Task<> TurnToAsync(glm::vec3 direction, float interpolate);
  // Turns for the duration `time`, until the character exactly faces `direction`.
  engine::Task<> TurnAndWaitAsync(glm::vec3 direction, float interpolate, float time);

 private:
  engine::Weak<engine::SceneObject> model;
};

// Turns the head towards a point. Does nothing for a model without a bone controller.
class CharacterAim {
 public:
  CharacterAim(engine::SceneObject& head, engine::BoneController* bones);

  engine::SceneObject& Location() const { return *head; }
  void Enable(bool enabled);
  void LookAt(const glm::vec3& point);
  void Reset() { LookAt(head->Transform().Position()); }  // looks straight ahead

 private:
  engine::LookAtMotor* Motor() const;

  engine::Weak<engine::SceneObject> head;
  engine::Weak<engine::BoneController> bones;
};

}  // namespace battle
