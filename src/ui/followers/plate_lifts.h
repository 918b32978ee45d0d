// Arranges the labels of a crowd so that they don't overlap.

#pragma once

#include <glm/vec2.hpp>
#include <span>
#include <vector>

namespace ui {

struct PlatePlace {
  glm::vec2 center;  // of the label's lower edge
  float width;
};

// Returns how far to raise each label so that none covers another. The lower ones stay, as they belong to nearer
// characters. Labels are lowered only if there is no space up to `highest`.
std::vector<float> PlateLifts(std::span<const PlatePlace> places, float height, float highest);

}  // namespace ui
