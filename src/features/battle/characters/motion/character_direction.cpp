/*
 * Turns the body of a character on the ground plane and points its head at a target. The turning
 * functions all end in TurnTo, which does nothing for a zero direction or a destroyed model, so
 * the tasks can outlive the model.
 */
#include "features/battle/characters/motion/character_direction.h"

#include <algorithm>
#include <cmath>

#include "engine/task/waits.h"
#include "figures/time/time_manager.h"

namespace battle {

glm::vec3 HorizontalDirection(const glm::vec3& vector) {
  const glm::vec3 flat(vector.x, 0, vector.z);
  const float length = glm::length(flat);
  // The limit avoids a division by zero. (3, 7, 4) gives (0.6, 0, 0.8), and (0, 5, 0) gives 0.
  return length > 1e-5f ? flat / length : glm::vec3(0);
}

glm::vec3 CharacterDirection::GetDirection() const { return HorizontalDirection(model->Transform().Forward()); }

glm::vec3 CharacterDirection::GetDirectionToPosition(const glm::vec3& position) const {
  return HorizontalDirection(position - model->Transform().Position());
}

void CharacterDirection::TurnTo(const glm::vec3& direction, float interpolate) {
  if (!model || direction == glm::vec3(0)) return;
  engine::Transform& place = model->Transform();
  place.SetRotation(glm::slerp(place.Rotation(), engine::LookRotation(direction), std::clamp(interpolate, 0.f, 1.f)));
}

void CharacterDirection::TurnGradually(const glm::vec3& direction, float interpolate) {
  // Makes the turn independent of the frame rate. With 0.2 at 30 frames per second, `steps` is 2
  // and the share is 1 - 0.8² = 0.36, the same as two frames at 60.
  const float steps = 60 * figures::TimeManager::DeltaTime();
  TurnTo(direction, 1 - std::pow(1 - interpolate, steps));
}

engine::Task<> CharacterDirection::TurnToAsync(glm::vec3 direction, float interpolate) {
  constexpr float kFacing = 0.95f;  // the cosine of about 18 degrees
  if (direction == glm::vec3(0)) co_return;
  // The dot product is a cosine only if `direction` has length 1.
  while (model && glm::dot(direction, model->Transform().Forward()) <= kFacing) {
    TurnGradually(direction, interpolate);
    co_await engine::NextFrame();
  }
}

engine::Task<> CharacterDirection::TurnAndWaitAsync(glm::vec3 direction, float interpolate, float time) {
  // Counts the current frame in advance. With a `time` of 1 and frames of 0.25, it turns gradually
  // three times and the fourth frame sets the exact direction.
  for (float waited = figures::TimeManager::DeltaTime(); waited < time; waited += figures::TimeManager::DeltaTime()) {
    TurnGradually(direction, interpolate);
    co_await engine::NextFrame();
  }
  TurnTo(direction, 1);
}

CharacterAim::CharacterAim(engine::SceneObject& head, engine::BoneController* bones) : head(head), bones(bones) {
  Reset();
}

engine::LookAtMotor* CharacterAim::Motor() const {
  // Only the first motor is used.
  return bones && !bones->lookAtMotors.empty() ? &bones->lookAtMotors.front() : nullptr;
}

void CharacterAim::Enable(bool enabled) {
  if (auto* const motor = Motor()) motor->enabled = enabled;
}

void CharacterAim::LookAt(const glm::vec3& point) {
  if (auto* const motor = Motor()) motor->target = point;
}

}  // namespace battle
