// Keeps the labels of a crowd readable.

#pragma once

#include <glm/vec2.hpp>
#include <span>
#include <vector>

namespace ui {

// How far each label must rise so that none covers another. The lower ones stay, as they belong to what is nearer. Only
// where there is no room up to `highest`, labels go down instead.
std::vector<float> PlateLifts(std::span<const glm::vec2> places, glm::vec2 size, float highest);

}  // namespace ui
