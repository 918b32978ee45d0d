#include "ui/followers/plate_lifts.h"

#include <algorithm>
#include <glm/common.hpp>
#include <limits>
#include <numeric>

namespace ui {

namespace {

// Raises the labels from the lowest up: to at least `lowest`, and above those that they would cover.
void Raise(std::vector<PlatePlace>& places, float height, float lowest) {
  std::vector<size_t> order(places.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, {}, [&](size_t i) { return places[i].center.y; });

  std::vector<PlatePlace> taken;  // sorted from the lowest up
  for (const size_t i : order) {
    glm::vec2& center = places[i].center;
    center.y = std::max(center.y, lowest);
    for (const PlatePlace& other : taken) {
      const glm::vec2 apart = glm::abs(center - other.center);
      if (apart.x < (places[i].width + other.width) / 2 && apart.y < height) center.y = other.center.y + height;
    }
    const auto above =
        std::ranges::upper_bound(taken, center.y, {}, [](const PlatePlace& other) { return other.center.y; });
    taken.insert(above, places[i]);
  }
}

}  // namespace

std::vector<float> PlateLifts(std::span<const PlatePlace> places, float height, float highest) {
  std::vector<PlatePlace> raised(places.begin(), places.end());
  const auto turnOver = [&raised] {
    for (PlatePlace& place : raised) place.center.y = -place.center.y;
  };
  Raise(raised, height, std::numeric_limits<float>::lowest());
  turnOver();
  Raise(raised, height, -highest);
  turnOver();

  std::vector<float> lifts;
  for (size_t i = 0; i < places.size(); ++i) lifts.push_back(raised[i].center.y - places[i].center.y);
  return lifts;
}

}  // namespace ui
