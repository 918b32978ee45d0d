// The slow drift of the battle camera: one randomly drawn move after another, each followed by a stop.

#pragma once

#include <optional>

#include "figures/presets/battle_camera_data.h"

namespace battle {

class BattleSequenceCamera {
 public:
  explicit BattleSequenceCamera(float firstDelay) : firstTimer(firstDelay) {}

  // Draws by weight, and never the last move again unless there is no other.
  void Play(const glm::vec3& start, const figures::SequenceCameraDatas& moves);
  bool Update(float dt);  // false once the move and its stop are over
  glm::vec3 GetCameraValue() const;

 private:
  glm::vec3 startValue{0}, targetValue{0};
  float timer = 0, targetTimer = 0, targetWaitTimer = 0, firstTimer;
  std::optional<int> lastKey;
};

}  // namespace battle
