#include "features/home/field/movement/field_player_move.h"

#include "engine/geometry/physics.h"
#include "engine/scene/scene_object.h"

namespace home {
namespace {

constexpr GroundProbe kPlayerProbe{.above = 1, .length = 3.5f};
constexpr float kPlayerTurnShare = 0.3f;  // the share of the remaining turn in each step

// Returns the movement that keeps the step out of a wall; zero if there is none.
std::optional<glm::vec3> PushOutOfWall(const glm::vec3& from, const glm::vec3& step) {
  constexpr float kRadius = FieldPlayerMove::kWallCheckRadius, kHeight = 0.7f, kGap = 0.005f, kSteepest = 0.2f;
  const glm::vec3 direction = FlatDirection(step);
  if (direction == glm::vec3(0)) return {};
  // Start behind the player, because a cast ignores colliders that it touches at its start.
  const glm::vec3 origin = from - direction * kRadius + glm::vec3(0, kHeight, 0);
  const glm::vec3 goal(from.x + step.x, origin.y, from.z + step.z);
  const auto hit = engine::SphereCast({origin, direction}, kRadius, glm::distance(origin, goal), GroundLayerMask(),
                                      engine::Triggers::Ignored);
  if (!hit || std::abs(hit->normal.y) >= kSteepest) return {};
  const float depth = glm::dot(hit->normal, hit->point + hit->normal * (kRadius + kGap) - goal);
  return depth > 0 ? std::optional(hit->normal * depth) : std::nullopt;
}

glm::vec3 SlideAlongWalls(const glm::vec3& from, const glm::vec3& step) {
  const auto push = PushOutOfWall(from, step);
  if (!push) return step;
  const bool isWedged = PushOutOfWall(from, step + *push).has_value();
  return isWedged ? glm::vec3(0) : step + *push;
}

}  // namespace

void FieldPlayerMove::Move(const glm::vec3& input, engine::Transform& transform,
                           std::span<const engine::Weak<engine::SceneObject>> npcs) {
  const float strength = glm::length(input);
  if (strength > 0) targetRotation = engine::LookRotation(input);
  const bool mayWalk = TurnTowards(transform, targetRotation, fieldTime->Scale() * kPlayerTurnShare);

  const glm::vec3 from = transform.Position();
  glm::vec3 step(0);
  if (mayWalk) {
    step = input / std::max(strength, 1.f) * kFullSpeed * fieldTime->DeltaTime();
    step = SlideAlongWalls(from, kPlayerProbe.KeepOnGround(from, step));
    step = kPlayerProbe.KeepOnGround(from, step);  // off the ground, the player could only return diagonally
  }
  const glm::vec3 reached = from + kPlayerProbe.FollowGround(from, step);
  transform.SetPosition(reached);

  for (const auto& npc : npcs) {
    if (!npc) continue;
    const auto* const body = npc->Get<FieldCharacterParameter>();
    const float least = radius + (body ? body->characterRadius.Get() : kCharacterRadius);
    const glm::vec3 centre = npc->Transform().Position();
    const float distance = glm::distance(centre, reached);
    if (distance <= 0 || distance > least) continue;
    const glm::vec3 push = (reached - centre) * (least / distance - 1);
    transform.SetPosition(reached + kPlayerProbe.KeepOnGround(reached, push));
  }
}

}  // namespace home
