#include "features/home/field/movement/field_player.h"

#include "engine/animation/animator.h"
#include "engine/random/random.h"
#include "engine/scene/scene_object.h"
#include "features/home/field/input/player_input.h"

namespace home {
namespace {

MoveType DrawIdleMotion() {
  constexpr MoveType kIdles[] = {MoveType::Idle1, MoveType::Idle2, MoveType::Idle3};
  return kIdles[engine::SharedRandom().Next(std::size(kIdles))];
}

}  // namespace

void FieldPlayer::Created() {
  Object().SetTag(kPlayerTag);
  playerIk = FieldPlayerIK(Object());
  playerPosition = Object().Transform().Position();
  ResetMoveRotation();
}

void FieldPlayer::SetAnimator(engine::Animator* value) { animator = value; }

void FieldPlayer::SetupRandomIdle(float intervalSeconds) {
  idleChangeInterval = intervalSeconds;
  idleSeconds = 0;
  if (animator) FieldMotion{DrawIdleMotion()}.Play(*animator);
}

void FieldPlayer::ObservePlayerInput(const IPlayerInput& input) {
  subscriptions << input.ObserverPadInput().Subscribe([this](const glm::vec3& stick) {
    if (inputEnable) UpdatePlayerMove(stick);
  });
}

void FieldPlayer::SetTransform(const engine::Transform& place) {
  Object().Transform().SetPosition(place.Position());
  Object().Transform().SetRotation(place.Rotation());
  ResetMoveRotation();
}

void FieldPlayer::ResetMoveRotation() { playerMove.targetRotation = Object().Transform().Rotation(); }

void FieldPlayer::OnTriggerEnter(engine::Collider& other) {
  std::erase(nearNpcs, engine::Weak<engine::SceneObject>());
  if (auto* const npc = TaggedOwner(other, kFieldNpcTag)) nearNpcs.emplace_back(npc);
}

// An NPC with several colliders is in the list several times.
void FieldPlayer::OnTriggerExit(engine::Collider& other) {
  const auto listed = std::ranges::find(nearNpcs, engine::Weak(TaggedOwner(other, kFieldNpcTag)));
  if (listed != nearNpcs.end()) nearNpcs.erase(listed);
}

void FieldPlayer::UpdatePlayerMove(const glm::vec3& input) {
  playerMove.Move(input, Object().Transform(), nearNpcs);
  playerPosition = Object().Transform().Position();
  if (animator) PlayMoveMotion(glm::length(input));
}

void FieldPlayer::PlayMoveMotion(float strength) {
  FieldMotion motion = moveSettings.MotionFor(strength);
  idleSeconds = strength > 0 ? 0 : idleSeconds + engine::FrameLoop::Current().Time().unscaledDelta;
  if (strength <= 0 && idleChangeInterval && idleSeconds >= *idleChangeInterval) {
    idleSeconds = 0;
    motion.type = DrawIdleMotion();
  }
  motion.speed *= playerMove.fieldTime->LocalScale();
  motion.Play(*animator);
}

}  // namespace home
