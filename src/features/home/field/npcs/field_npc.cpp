#include "features/home/field/npcs/field_npc.h"

#include "engine/animation/animator.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "features/home/field/input/field_touch_area.h"
#include "features/home/field/movement/field_player.h"

namespace home {

void FieldNpc::SetPlayerPositionObserver(const FieldPlayer& player) {
  subscriptions << player.ObserverPlayerPositionChanged().Subscribe([this](const glm::vec3& position) {
    constexpr float kTraceDistance = 3;
    const bool isNear = glm::distance(position, Object().Transform().Position()) < kTraceDistance;
    nearPlayer = isNear ? std::optional(position) : std::nullopt;
  });
}

void FieldNpc::SetTouchObserver(const ui::TouchObserver& observer) {
  subscriptions << ObserveTaps(observer).Subscribe([this](auto) { touched.OnNext({}); });
}

void FieldNpc::SetFukidashiButton(const engine::Button& button) {
  subscriptions << button.ObserveClick().Subscribe([this](auto) { touched.OnNext({}); });
}

void FieldNpc::Update() {
  if (targetRotation)
    Turn();
  else if (nearPlayer)
    Watch();
}

void FieldNpc::Turn() {
  constexpr float kFacingCosine = 0.99f;
  engine::Transform& transform = Object().Transform();
  const bool isFacing = glm::dot(transform.Forward(), *targetRotation * glm::vec3(0, 0, 1)) > kFacingCosine;
  if (animator) FieldMotion{isFacing ? MoveType::Idle : MoveType::Walk, fieldTime->Scale()}.Play(*animator);
  TurnTowards(transform, *targetRotation, GetDeltaRotationSpeed());
  if (!isFacing) return;
  targetRotation.reset();
  traceTime = 0;
}

void FieldNpc::Watch() {
  constexpr float kTraceLimit = 0.2f, kTraceTimeLimit = 0.5f;
  traceTime += fieldTime->DeltaTime();
  const glm::vec3 way = FlatDirection(*nearPlayer - Object().Transform().Position());
  const bool isDue = traceTime > kTraceTimeLimit || glm::dot(Object().Transform().Forward(), way) < kTraceLimit;
  if (isDue && way != glm::vec3(0)) targetRotation = engine::LookRotation(way);
}

}  // namespace home
