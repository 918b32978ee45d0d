#include "features/home/field/input/player_auto_move.h"

#include "engine/geometry/navigation.h"
#include "engine/scene/scene_object.h"
#include "features/home/field/field_physics.h"
#include "features/home/field/movement/field_player.h"

namespace home {
namespace {

constexpr float kStopDistance = 2, kReachPathDistance = 0.5f, kSameGoalDistance = 0.1f;
constexpr float kFacingCosine = 0.95f;

}  // namespace

void PlayerAutoMove::ObservePlayerPosition(FieldPlayer& value) { player = value.Object(); }

void PlayerAutoMove::TouchInputItem(ITouchObject& target, const glm::vec3& goal) {
  if (!player || (isWalking && glm::distance(goal, goalPosition) <= kSameGoalDistance)) return;
  touchObject = target;
  goalPosition = goal;
  isWalking = true;
  isEnableAccessObject = target.IsEnableAccess();
  path = engine::FindPath(player->Transform().Position(), goal, FieldPlayerMove::kWallCheckRadius);
  pathIndex = 1;  // the first corner is the player's position
}

glm::vec3 PlayerAutoMove::Update() {
  if (!isWalking || !player) return {};
  const glm::vec3 position = player->Transform().Position();
  if (glm::distance(position, goalPosition) <= kStopDistance) return FaceGoal(*player);
  if (pathIndex >= path.size()) {
    StopAutoMove();
    return {};
  }
  const glm::vec3 corner = path[pathIndex];
  if (glm::distance(position, corner) < kReachPathDistance) ++pathIndex;
  return FlatDirection(corner - position);
}

glm::vec3 PlayerAutoMove::FaceGoal(const engine::SceneObject& walker) {
  const glm::vec3 way = FlatDirection(goalPosition - walker.Transform().Position());
  if (way != glm::vec3(0) && glm::dot(walker.Transform().Forward(), way) <= kFacingCosine) return way;
  StopAutoMove();
  if (isEnableAccessObject && touchObject) touchObject->Apply();
  return {};
}

}  // namespace home
