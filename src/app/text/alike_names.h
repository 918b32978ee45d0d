// Compares texts as players see them: in searches, and so that nobody can take a name that looks like another player's.

#pragma once

#include <string>
#include <string_view>

namespace app {

// Returns the text without capitals, invisible characters and variants such as full-width letters. Empty if there is
// nothing to see.
std::string FoldText(std::string_view text);

// True if players could mistake one name for the other. Blanks are ignored, and so is the alphabet of letters that look
// the same.
bool AreAlike(std::string_view name, std::string_view other);
// Players could take messages of somebody with such a name for the game's.
bool SoundsOfficial(std::string_view nickname);

}  // namespace app
