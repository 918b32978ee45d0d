// Moves a character over the field, in battle time. Disposing a move's task leaves the character where it is.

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
  virtual void SetModelPosition(const glm::vec3& position) = 0;  // only what is seen; the base position stays
};

class CharacterMove {
 public:
  // The agent finds ways; it never moves its object by itself.
  CharacterMove(ICharacterPositon& position, engine::NavAgent& agent);

  // ---- in a fight
  engine::Task<> RunTo(glm::vec3 target, float time);
  // Each callback is called once, when the dash has come far enough.
  engine::Task<> DashTo(glm::vec3 target, float time, std::function<void()> onMoveEnd, std::function<void()> onDashEnd);
  engine::Task<> JumpTo(glm::vec3 target, float time, float jumpLength);  // covers that share of the way
  engine::Task<> WaitForGroundSlide(glm::vec3 target, float slideLerpValue);

  // ---- between waves. A character that gets stuck is put on its target.
  engine::Task<> WaveMoveTo(glm::vec3 target);
  // Takes off when its timeline advances `waveAirDashMoveStatus` beyond Start.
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
