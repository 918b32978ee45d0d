// Finds the positions of letters in a text that is being edited. It has no tags, and its lines are left-aligned.

#pragma once

#include <vector>

#include "engine/values/rect.h"

namespace engine {

class Text;

// Returns the caret's rectangle before a letter, with the line's height and no width. After the last letter it is where
// the next one would be.
Rect PlaceBefore(const Text& text, size_t letter);
size_t LetterNear(const Text& text, glm::vec2 point);
// Returns a rectangle for each line between the two letters.
std::vector<Rect> PlacesOf(const Text& text, size_t begin, size_t end);

}  // namespace engine
