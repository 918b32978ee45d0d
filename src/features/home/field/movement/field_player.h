// Moves the character that the player controls. Its object gets the tag "Player" and needs a trigger collider, which
// detects NPCs and zones.

#pragma once

#include "engine/geometry/physics.h"
#include "features/home/field/movement/field_motion.h"
#include "features/home/field/movement/field_player_ik.h"
#include "features/home/field/movement/field_player_move.h"

namespace home {

class IPlayerInput;

class FieldPlayer : public engine::Component, public engine::TriggerHandler {
 public:
  void SetFieldTime(FieldTimePtr value) { playerMove.fieldTime = std::move(value); }
  void SetMoveSettings(const FieldPlayerMoveSettings& value) { moveSettings = value; }
  void SetPlayerRadius(float value) { playerMove.radius = value; }
  // The animator may be null; the character then moves without animations.
  void SetAnimator(engine::Animator* value);
  // Plays a random idle motion now, and another after each interval without movement.
  void SetupRandomIdle(float intervalSeconds);
  // Moves one step for each stick vector.
  void ObservePlayerInput(const IPlayerInput& input);
  void SetInputEnable(bool value) { inputEnable = value; }
  // Moves the character to this place without turning it.
  void SetTransform(const engine::Transform& place);
  void ResetMoveRotation();
  const FieldPlayerIK& IK() const { return playerIk; }

  // Emits the position after each step.
  rx::Observable<glm::vec3> ObserverPlayerPositionChanged() const { return playerPosition; }

  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

 private:
  void Created() override;
  void UpdatePlayerMove(const glm::vec3& input);
  void PlayMoveMotion(float strength);

  FieldPlayerMove playerMove;
  FieldPlayerIK playerIk;
  FieldPlayerMoveSettings moveSettings;
  engine::Weak<engine::Animator> animator;
  std::vector<engine::Weak<engine::SceneObject>> nearNpcs;
  rx::ReactiveProperty<glm::vec3> playerPosition;
  std::optional<float> idleChangeInterval;
  double idleSeconds = 0;
  bool inputEnable = true;
};

}  // namespace home
