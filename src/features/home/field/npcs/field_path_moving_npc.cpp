#include "features/home/field/npcs/field_path_moving_npc.h"

#include "engine/animation/animator.h"
#include "engine/scene/scene_object.h"
#include "features/home/field/field_physics.h"
#include "features/home/field/movement/field_motion.h"

namespace home {

void FieldPathMovingNpc::SetPath(std::vector<glm::vec3> waypoints) {
  path = std::move(waypoints);
  pathIndex = 0;
}

void FieldPathMovingNpc::Created() {
  FieldNpcBase::Created();
  targetRotation = Object().Transform().Rotation();
}

void FieldPathMovingNpc::Update() {
  constexpr GroundProbe kProbe{.above = 0.5f, .length = 1};
  constexpr float kReachDistance = 0.5f;
  if (animator) FieldMotion{path.empty() ? MoveType::Idle : MoveType::Walk, fieldTime->Scale()}.Play(*animator);

  engine::Transform& transform = Object().Transform();
  const glm::vec3 from = transform.Position();
  glm::vec3 direction(0);
  if (!path.empty()) {
    direction = FlatDirection(path[pathIndex] - from);
    if (glm::distance(from, path[pathIndex]) < kReachDistance) pathIndex = (pathIndex + 1) % path.size();
  }
  if (direction != glm::vec3(0)) targetRotation = engine::LookRotation(direction);
  const bool mayWalk = TurnTowards(transform, targetRotation, GetDeltaRotationSpeed());
  const glm::vec3 step = direction * (mayWalk ? walkSpeed * fieldTime->DeltaTime() : 0);
  transform.SetPosition(from + kProbe.FollowGround(from, kProbe.KeepOnGround(from, step)));
}

}  // namespace home
