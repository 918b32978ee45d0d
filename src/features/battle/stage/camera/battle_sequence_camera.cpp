/*
 * Moves a camera value from a given start to a randomly drawn target and then holds it there. Play
 * draws the move, its travel time and its pause. Update advances the clock, and GetCameraValue
 * only reads that clock. Nothing restarts by itself, so the caller has to call Play again once
 * Update returns false.
 */
#include "features/battle/stage/camera/battle_sequence_camera.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/random/random.h"

namespace battle {
namespace {

const figures::SequenceCameraData& DrawByWeight(const figures::SequenceCameraDatas& moves) {
  float total = 0;
  for (const auto& move : moves) total += move.weight;
  // With weights 1 and 3, a draw of 2.5 is above 1, drops to 1.5 and then fits into 3, so the
  // second move is chosen. The list must not be empty.
  float drawn = engine::SharedRandom().Range(0.f, total);
  for (const auto& move : moves) {
    if (drawn <= move.weight) return move;
    drawn -= move.weight;
  }
  return moves.back();
}

}  // namespace

void BattleSequenceCamera::Play(const glm::vec3& start, const figures::SequenceCameraDatas& moves) {
  startValue = start;
  targetValue = start;
  timer = 0;
  if (moves.empty()) return;

  figures::SequenceCameraDatas candidates = moves;
  const auto last = std::ranges::find_if(candidates, [&](const auto& move) { return move.key == lastKey; });
  if (last != candidates.end() && candidates.size() > 1) candidates.erase(last);
  const figures::SequenceCameraData& move = DrawByWeight(candidates);
  lastKey = move.key;

  engine::Random& random = engine::SharedRandom();
  targetTimer = random.Range(move.timeRangeMin, move.timeRangeMax);
  for (int axis = 0; axis < 3; ++axis) {
    // An axis without a range doesn't move.
    const float from = move.posRangeMin[axis], to = move.posRangeMax[axis];
    targetValue[axis] = from == to ? 0 : random.Range(from, to);
  }
  targetWaitTimer = random.Range(move.stopTimeRangeMin, move.stopTimeRangeMax);
}

bool BattleSequenceCamera::Update(float dt) {
  // The delay is never set again, so it holds back only the first move and not those of later Play
  // calls.
  firstTimer = std::max(firstTimer - dt, 0.f);
  if (firstTimer == 0) timer += dt;
  return timer < targetTimer + targetWaitTimer;
}

glm::vec3 BattleSequenceCamera::GetCameraValue() const {
  // A move without travel time is at its target at once, which also avoids dividing by zero.
  return glm::mix(startValue, targetValue, targetTimer > 0 ? std::min(timer / targetTimer, 1.f) : 1);
}

}  // namespace battle
