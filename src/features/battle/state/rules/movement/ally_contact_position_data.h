// The allies' melee points of the current battle area. No two attackers get the same one.

#pragma once

#include <glm/vec3.hpp>
#include <vector>

namespace battle {

class AllyContactPositionData {
 public:
  using Attacker = const void*;  // its contact area; only compared

  void Initialize(const std::vector<glm::vec3>& points);
  // The free point nearest to both, or the origin when all are taken. Each call takes another one.
  glm::vec3 ReservePosition(Attacker attacker, glm::vec3 attackerPosition, glm::vec3 targetPosition);
  void ReleasePosition(Attacker attacker);  // one of its points

 private:
  struct PositionReserve {
    glm::vec3 position;
    Attacker attacker = nullptr;
  };
  std::vector<PositionReserve> reserves;
};

}  // namespace battle
