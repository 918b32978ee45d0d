/*
 * Stacks labels from the bottom up, raising each one just enough to clear those already placed.
 * The lifts come back in the order of the input.
 */
#include "features/gvg/field/rules/plate_lifts.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace gvg {

std::vector<float> PlateLifts(std::span<const glm::vec2> places, glm::vec2 size) {
  std::vector<size_t> order(places.size());
  std::iota(order.begin(), order.end(), 0);
  // Sorts indices, not places. Being stable, it keeps labels of equal height in input order.
  std::ranges::stable_sort(order, {}, [&](size_t i) { return places[i].y; });

  std::vector<float> lifts(places.size());
  std::vector<glm::vec2> taken;  // from the lowest
  for (const size_t i : order) {
    glm::vec2 place = places[i];
    for (const glm::vec2 other : taken) {
      // One pass is enough because `taken` is sorted by height, so a raised label can only meet
      // later entries. With a height of 10 and the same x, labels at 0, 4 and 12 end at 0, 10 and
      // 20, which gives lifts of 0, 6 and 8.
      if (std::abs(place.x - other.x) < size.x && std::abs(place.y - other.y) < size.y) place.y = other.y + size.y;
    }
    lifts[i] = place.y - places[i].y;
    taken.insert(std::ranges::upper_bound(taken, place.y, {}, &glm::vec2::y), place);
  }
  return lifts;
}

}  // namespace gvg
