#include "features/battle/characters/motion/character_move.h"

#include <algorithm>
#include <cmath>

#include "engine/device/services.h"
#include "engine/task/waits.h"
#include "features/battle/characters/motion/character_direction.h"
#include "features/battle/characters/motion/progress_history.h"
#include "features/battle/state/rules/movement/move_presets.h"
#include "features/battle/state/rules/movement/wave_move_setting_data.h"
#include "figures/time/time_manager.h"

namespace battle {
namespace {

using engine::NextFrame;
using engine::Task;
using figures::TimeManager;
using figures::WaveAirDashMoveStatus;

// The progress of a move with a fixed duration.
struct MoveClock {
  bool IsOver() const { return elapsed >= time; }
  float Advance() {
    elapsed += TimeManager::DeltaTime();
    return std::min(elapsed / time, 1.f);
  }

  float time;
  float elapsed = 0;
};

void CallOnce(std::function<void()>& callback) {
  if (const auto call = std::exchange(callback, nullptr)) call();
}

float GetRemainingDistance(glm::vec3 from, const std::vector<glm::vec3>& corners) {
  float distance = 0;
  for (const glm::vec3& corner : corners) {
    distance += glm::distance(from, corner);
    from = corner;
  }
  return distance;
}

void TurnBy(engine::Transform& model, const glm::vec3& direction, float maxDegrees) {
  if (direction == glm::vec3(0)) return;
  const float cosine = std::clamp(glm::dot(HorizontalDirection(model.Forward()), direction), -1.f, 1.f);
  const float degrees = glm::degrees(std::acos(cosine));
  const float share = degrees > maxDegrees ? maxDegrees / degrees : 1;
  model.SetRotation(glm::slerp(model.Rotation(), engine::LookRotation(direction), share));
}

}  // namespace

CharacterMove::CharacterMove(ICharacterPositon& position, engine::NavAgent& agent) : position(position), agent(agent) {
  agent.updatesPosition = false;
}

void CharacterMove::EnableAI(bool enable) {
  if (agent) agent->SetEnabled(enable);
}

void CharacterMove::WarpToCurrent() {
  if (agent) agent->Warp(position.GetBasePosition());
}

void CharacterMove::PlaceAt(const glm::vec3& point) {
  position.SetBasePosition(point);
  WarpToCurrent();
}

Task<> CharacterMove::RunTo(glm::vec3 target, float time) {
  const glm::vec3 source = position.GetBasePosition();
  for (MoveClock clock{time}; !clock.IsOver();) {
    const float rate = clock.Advance();
    if (rate >= CharacterMoveParamaterPrisets::Get().runMoveEndRate) co_return;
    PlaceAt(glm::mix(source, target, rate));
    co_await NextFrame();
  }
}

Task<> CharacterMove::DashTo(glm::vec3 target, float time, std::function<void()> onMoveEnd,
                             std::function<void()> onDashEnd) {
  const auto& presets = CharacterMoveParamaterPrisets::Get();
  const glm::vec3 source = position.GetBasePosition();
  for (MoveClock clock{time}; !clock.IsOver();) {
    const float rate = clock.Advance();
    if (rate >= presets.dashMoveEndNotificationRate) CallOnce(onMoveEnd);
    if (rate >= presets.dashDashEndActionRate) CallOnce(onDashEnd);
    if (rate >= presets.dashMoveEndRate) break;
    PlaceAt(glm::mix(source, target, rate));
    co_await NextFrame();
  }
  co_await WaitForGroundSlide(target, presets.dashBrakeLerp);
  CallOnce(onMoveEnd);
  CallOnce(onDashEnd);
}

Task<> CharacterMove::WaitForGroundSlide(glm::vec3 target, float slideLerpValue) {
  constexpr float kThere = 0.01f;
  while (glm::distance(position.GetBasePosition(), target) > kThere) {
    const float left = std::pow(1 - std::clamp(slideLerpValue, 0.f, 1.f), 60 * TimeManager::DeltaTime());
    PlaceAt(glm::mix(target, position.GetBasePosition(), left));
    co_await NextFrame();
  }
}

// The fall adds up frames at the target frame rate, which the real one may not reach.
Task<> CharacterMove::JumpTo(glm::vec3 target, float time, float jumpLength) {
  const auto& presets = CharacterMoveParamaterPrisets::Get();
  const glm::vec3 source = position.GetBasePosition();
  const glm::vec3 landing = glm::mix(source, target, jumpLength);
  const int frameRate = engine::AppServices().screen.targetFrameRate;
  const float frames = std::max(time * static_cast<float>(frameRate < 1 ? 60 : frameRate), 1.f);
  const float rise = (source.y - landing.y) / frames + presets.backStepRate * presets.backStepGravity * frames;

  for (MoveClock clock{time}; !clock.IsOver();) {
    const float rate = clock.Advance(), passed = rate * frames;
    glm::vec3 next = glm::mix(source, landing, rate);
    next.y = std::max(source.y + rise * passed - presets.backStepGravity * passed * (passed + 1) / 2, landing.y);
    PlaceAt(next);
    co_await NextFrame();
  }
  PlaceAt(landing);
}

// The agent uses the engine's clock, so its speed is multiplied by the battle speed.
void CharacterMove::SetAgentPace(const Pace& pace) {
  const float scale = TimeManager::GlobalScale();
  agent->speed = pace.speed * scale;
  agent->acceleration = pace.acceleration * scale * scale;
}

void CharacterMove::StartNavigation(const glm::vec3& target, const Pace& pace) {
  EnableAI(true);
  SetAgentPace(pace);
  WarpToCurrent();
  agent->SetDestination(target);
}

// Moves the character along the agent's path, and returns the remaining distance.
float CharacterMove::FollowAgent(const Pace& pace) {
  SetAgentPace(pace);
  position.SetBasePosition(agent->NextPosition());
  TurnBy(agent->Object().Transform(), HorizontalDirection(agent->SteeringTarget() - agent->NextPosition()),
         pace.angularSpeed * TimeManager::DeltaTime());
  return GetRemainingDistance(agent->NextPosition(), agent->Path());
}

Task<> CharacterMove::WaveMoveTo(glm::vec3 target) {
  constexpr float kArrived = 1;
  const auto& settings = WaveMoveSettingData::Get();
  const Pace pace{settings.characterSpeed->Draw(), settings.characterAccelerate->Draw(),
                  settings.characterAngularSpeed};
  StartNavigation(target, pace);
  co_await engine::Until([this] { return !agent || !agent->IsPathPending(); });

  ProgressHistory history;
  while (agent) {
    const float remaining = FollowAgent(pace);
    history.Add(remaining, TimeManager::DeltaTime());
    if (history.IsStuck()) history.LogStuck();
    if (history.IsStuck() || remaining < kArrived) break;
    co_await NextFrame();
  }
  PlaceAt(target);
}

// Replaces the agent's movement in this frame by a longer step.
void CharacterMove::PushAgent(float speed) {
  const glm::vec3 from = position.GetBasePosition();
  const glm::vec3 toCorner = agent->SteeringTarget() - from;
  const float length = glm::length(toCorner);
  if (length > 0) agent->SetNextPosition(from + toCorner * std::min(speed * TimeManager::DeltaTime() / length, 1.f));
}

Task<> CharacterMove::WaveAirDashMoveTo(glm::vec3 target, std::function<void()> onBreakAction) {
  const auto& settings = WaveMoveSettingData::Get();
  const Pace pace{settings.characterAirMoveSpeed->Draw(), settings.characterAirMoveAccelerate->Draw(),
                  settings.characterAirMoveAngularSpeed};
  const float lowestSpeed = settings.characterAirDashLowestSpeed->Draw();
  const float deceleration = settings.characterAirDashDeceleration->Draw();
  float dashSpeed = settings.characterAirDashInitialSpeed->Draw();

  waveAirDashMoveStatus = WaveAirDashMoveStatus::Start;
  co_await engine::Until([this] { return !agent || waveAirDashMoveStatus > WaveAirDashMoveStatus::Start; });
  if (!agent) co_return;
  StartNavigation(target, pace);
  co_await engine::Until([this] { return !agent || !agent->IsPathPending(); });

  ProgressHistory history;
  while (agent) {
    if (waveAirDashMoveStatus == WaveAirDashMoveStatus::Dash) {
      PushAgent(dashSpeed);
      dashSpeed = std::max(lowestSpeed, dashSpeed - deceleration * TimeManager::DeltaTime());
    }
    const float remaining = FollowAgent(pace);
    history.Add(remaining, TimeManager::DeltaTime());
    if (history.IsStuck() || remaining < settings.characterAirDashBrakeDistance) break;
    co_await NextFrame();
  }

  CallOnce(onBreakAction);
  if (history.IsStuck()) {
    history.LogStuck();
  } else {
    waveAirDashMoveStatus = WaveAirDashMoveStatus::Brake;
    co_await WaitAirBrakeMove(target, settings.characterAirDashBrakeTime, history.GetSecondSpeed());
  }
  waveAirDashMoveStatus = WaveAirDashMoveStatus::End;
  PlaceAt(target);
}

// Slows down evenly, and arrives at the target after `time`.
Task<> CharacterMove::WaitAirBrakeMove(glm::vec3 target, float time, float velocity) {
  const glm::vec3 source = position.GetBasePosition();
  const glm::vec3 direction = HorizontalDirection(target - source);
  const float distance = glm::dot(target - source, direction);
  velocity = std::min(velocity, 2 * distance / time);  // a faster character would pass the target and slide back
  for (MoveClock clock{time}; !clock.IsOver();) {
    co_await NextFrame();  // the character has already moved in this frame
    const float rate = clock.Advance();
    PlaceAt(source + direction * (velocity * time * rate + (distance - velocity * time) * rate * rate));
  }
}

}  // namespace battle
