// Keeps the labels of a crowd readable.

#pragma once

#include <glm/vec2.hpp>
#include <span>
#include <vector>

namespace gvg {

// How far each label must rise so that none covers another. The lower ones stay, as they belong to what is nearer.
std::vector<float> PlateLifts(std::span<const glm::vec2> places, glm::vec2 size);

}  // namespace gvg
