// Finds visible faults on a screen, for the gallery and the explorer.

#pragma once

#include <string>
#include <vector>

namespace engine {
class SceneObject;
}

namespace engine::simulation {

// Returns the visible objects at or below `root` that currently accept presses or drags, even if something covers them.
std::vector<SceneObject*> Controls(const SceneObject& root);

// Returns a sentence for each missing part or picture, each text that exceeds its rectangle, breaks a word or shows
// tags, and each object that exceeds its box or the screen. Scrolled content may be outside.
std::vector<std::string> LayoutFaults(const SceneObject& root);
// Returns a sentence for each enabled control that touches can't reach, even after scrolling.
std::vector<std::string> TouchFaults(const SceneObject& root);
// Returns a sentence for each enabled button whose clicks nothing observes. A view has many until its presenter
// connects them.
std::vector<std::string> IdleButtons(const SceneObject& root);

}  // namespace engine::simulation
