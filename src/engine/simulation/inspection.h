// Looks at the screen as a tester would: for the gallery and the explorer.

#pragma once

#include <string>
#include <vector>

namespace engine {
class SceneObject;
}

namespace engine::simulation {

// The visible objects at or below `root` that take presses or drags now, whether or not something covers them.
std::vector<SceneObject*> Controls(const SceneObject& root);

// One sentence for each missing part or picture, each text that leaves its rectangle or is too narrow for a word, and
// each object that leaves its box or the screen. Scrolled content may lie outside.
std::vector<std::string> LayoutFaults(const SceneObject& root);
// The same for each usable control that no touch reaches, also after scrolling.
std::vector<std::string> TouchFaults(const SceneObject& root);

}  // namespace engine::simulation
