/*
 * Hands out melee points to attackers and takes them back. The list is sorted anew for each
 * request, so an index into it doesn't identify a point.
 */
#include "features/battle/state/rules/movement/ally_contact_position_data.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace battle {

void AllyContactPositionData::Initialize(const std::vector<glm::vec3>& points) {
  reserves.clear();
  for (const auto& point : points) reserves.push_back({point});
}

glm::vec3 AllyContactPositionData::ReservePosition(Attacker attacker, glm::vec3 attackerPosition,
                                                   glm::vec3 targetPosition) {
  std::ranges::stable_sort(reserves, {}, [&](const PositionReserve& reserve) {
    const auto toTarget = targetPosition - reserve.position;
    const auto toAttacker = attackerPosition - reserve.position;
    // Squared distances favour points in between: with the target at x = 0 and the attacker at x =
    // 4, the point at 2 scores 4 + 4 = 8, and the one at 0 scores 16.
    return glm::dot(toTarget, toTarget) + glm::dot(toAttacker, toAttacker);
  });
  // A null attacker marks a free point, so callers must pass a non-null one.
  const auto free = std::ranges::find(reserves, Attacker{}, &PositionReserve::attacker);
  if (free == reserves.end()) return glm::vec3(0);
  free->attacker = attacker;
  return free->position;
}

void AllyContactPositionData::ReleasePosition(Attacker attacker) {
  const auto held = std::ranges::find(reserves, attacker, &PositionReserve::attacker);
  if (held != reserves.end()) held->attacker = nullptr;
}

}  // namespace battle
