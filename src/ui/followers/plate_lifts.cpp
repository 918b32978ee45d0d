#include "ui/followers/plate_lifts.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>

namespace ui {

namespace {

// Raises the labels from the lowest up: to at least `lowest`, and above those that they would cover.
void Raise(std::vector<glm::vec2>& places, glm::vec2 size, float lowest) {
  std::vector<size_t> order(places.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, {}, [&](size_t i) { return places[i].y; });

  std::vector<glm::vec2> taken;  // sorted from the lowest up
  for (const size_t i : order) {
    glm::vec2& place = places[i];
    place.y = std::max(place.y, lowest);
    for (const glm::vec2 other : taken) {
      if (std::abs(place.x - other.x) < size.x && std::abs(place.y - other.y) < size.y) place.y = other.y + size.y;
    }
    taken.insert(std::ranges::upper_bound(taken, place.y, {}, &glm::vec2::y), place);
  }
}

}  // namespace

std::vector<float> PlateLifts(std::span<const glm::vec2> places, glm::vec2 size, float highest) {
  std::vector<glm::vec2> raised(places.begin(), places.end());
  const auto turnOver = [&raised] {
    for (glm::vec2& place : raised) place.y = -place.y;
  };
  Raise(raised, size, std::numeric_limits<float>::lowest());
  turnOver();
  Raise(raised, size, -highest);
  turnOver();

  std::vector<float> lifts;
  for (size_t i = 0; i < places.size(); ++i) lifts.push_back(raised[i].y - places[i].y);
  return lifts;
}

}  // namespace ui
