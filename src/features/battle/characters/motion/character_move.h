// Moves a character over the field in battle time. Disposing the task of a move stops the character where it is.

#pragma once

#include <functional>

#include "engine/geometry/navigation.h"
#include "engine/task/task.h"
#include "figures/actions/command_provider.h"

namespace battle {

class ICharacterPositon {
 public:
  virtual ~ICharacterPositon() = default;
  virtual glm::vec3 GetBasePosition() const = 0;
  virtual void SetBasePosition(const glm::vec3& position) = 0;
  virtual void SetModelPosition(const glm::vec3& position) = 0;  // moves the model without changing the base position
};

class CharacterMove {
 public:
  // The agent only finds paths. It doesn't move the character by itself.
  CharacterMove(ICharacterPositon& position, engine::NavAgent& agent);

  // ---- in a fight
  engine::Task<> RunTo(glm::vec3 target, float time);
  // Calls each callback once, at its share of the dash.
  engine::Task<> DashTo(glm::vec3 target, float time, std::function<void()> onMoveEnd, std::function<void()> onDashEnd);
  // Jumps over a share of the distance, which is `jumpLength`.
  engine::Task<> JumpTo(glm::vec3 target, float time, float jumpLength);
  // Covers that share of the remaining way in each sixtieth of a second.
  engine::Task<> WaitForGroundSlide(glm::vec3 target, float slideLerpValue);

  // ---- between waves. A character that gets stuck is placed at its target.
  engine::Task<> WaveMoveTo(glm::vec3 target);
  // Waits to take off until the timeline sets `waveAirDashMoveStatus` to a later status than Start.
  engine::Task<> WaveAirDashMoveTo(glm::vec3 target, std::function<void()> onBreakAction);
  void EnableAI(bool enable);
  void WarpToCurrent();

  figures::WaveAirDashMoveStatus waveAirDashMoveStatus = figures::WaveAirDashMoveStatus::None;

 private:
  struct Pace {
    float speed, acceleration, angularSpeed;
  };

  void PlaceAt(const glm::vec3& point);
  void StartNavigation(const glm::vec3& target, const Pace& pace);
  float FollowAgent(const Pace& pace);
  void SetAgentPace(const Pace& pace);
  void PushAgent(float speed);
  engine::Task<> WaitAirBrakeMove(glm::vec3 target, float time, float velocity);

  ICharacterPositon& position;
  engine::Weak<engine::NavAgent> agent;
};

}  // namespace battle
