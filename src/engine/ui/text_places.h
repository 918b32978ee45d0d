// Where the letters of an edited text are, in its own coordinates. It has no tags, and its lines begin at the left.

#pragma once

#include <vector>

#include "engine/values/rect.h"

namespace engine {

class Text;

// As high as the line and without width. Behind the last letter the next one would stand.
Rect PlaceBefore(const Text& text, size_t letter);
size_t LetterNear(const Text& text, glm::vec2 point);
// One in each line.
std::vector<Rect> PlacesOf(const Text& text, size_t begin, size_t end);

}  // namespace engine
