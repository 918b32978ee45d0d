/*
 * Moves an object to its target in LateUpdate. Follow only stores weak references and offsets;
 * Move then copies from the target's transform, and when it returns false the follower destroys
 * itself.
 */
#include "figures/effects/followers.h"

namespace figures {

void Follower::LateUpdate() {
  if (!Move()) Destroy();
}

void FollowPosition::Follow(engine::SceneObject& object, std::optional<float> height) {
  target = object;
  fixedHeight = height;
}

bool FollowPosition::Move() {
  if (!target) return false;
  glm::vec3 position = target->Transform().Position();
  // A fixed height of 0 still counts; only an empty optional keeps the target's y.
  position.y = fixedHeight.value_or(position.y);
  Object().Transform().SetPosition(position);
  return true;
}

void FollowPositionAngles::Follow(engine::SceneObject& position, engine::SceneObject& angles, const FollowOffsets& by) {
  positionTarget = position;
  anglesTarget = angles;
  offsets = by;
}

bool FollowPositionAngles::Move() {
  if (!positionTarget || !anglesTarget) return false;
  const engine::Transform& target = positionTarget->Transform();
  Object().Transform().SetPosition(target.Position() + target.TransformDirection(offsets.position));
  Object().Transform().SetAngles(anglesTarget->Transform().Angles() + offsets.angles);
  return true;
}

bool FollowPositionTSR::Move() {
  // Runs first because it checks both targets, so positionTarget exists below.
  if (!FollowPositionAngles::Move()) return false;
  Object().Transform().SetLocalScale(positionTarget->Transform().LocalScale() * offsets.scale);
  return true;
}

}  // namespace figures
