// The melee points of the allies in the current battle area. Each point has at most one attacker.

#pragma once

#include <glm/vec3.hpp>
#include <vector>

namespace battle {

class AllyContactPositionData {
 public:
  using Attacker = const void*;  // the attacker's contact area, only used for comparisons

  void Initialize(const std::vector<glm::vec3>& points);
  // Reserves the free point that is nearest to both positions. Returns the origin if none is free. A second call
  // reserves another point.
  glm::vec3 ReservePosition(Attacker attacker, glm::vec3 attackerPosition, glm::vec3 targetPosition);
  void ReleasePosition(Attacker attacker);  // frees one point of the attacker

 private:
  struct PositionReserve {
    glm::vec3 position;
    Attacker attacker = nullptr;
  };
  std::vector<PositionReserve> reserves;
};

}  // namespace battle
