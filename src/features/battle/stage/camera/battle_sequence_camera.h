// The slow movement of the battle camera: random moves, each followed by a pause.

#pragma once

#include <optional>

#include "figures/presets/battle_camera_data.h"

namespace battle {

class BattleSequenceCamera {
 public:
  explicit BattleSequenceCamera(float firstDelay) : firstTimer(firstDelay) {}

  // Chooses the first move at random, by weight. A move isn't repeated unless there is no other.
  void Play(const glm::vec3& start, const figures::SequenceCameraDatas& moves);
  bool Update(float dt);  // returns false after the pause that follows the move
  glm::vec3 GetCameraValue() const;

 private:
  glm::vec3 startValue{0}, targetValue{0};
  float timer = 0, targetTimer = 0, targetWaitTimer = 0, firstTimer;
  std::optional<int> lastKey;
};

}  // namespace battle
