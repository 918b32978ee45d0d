// For calls into a feature that doesn't exist yet. Whoever builds the feature searches for its name and replaces them.

#pragma once

#include <string_view>

namespace ui {

// Tells the player that this isn't available yet. `feature` is for developers: "profile dialog".
void NotBuilt(std::string_view feature);

}  // namespace ui
