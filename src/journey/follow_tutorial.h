// A player who does what the tutorial asks.

#pragma once

#include <string_view>

namespace engine {
class SceneObject;
}

namespace journey {

// A part of the tutorial screen, or null while it isn't shown.
engine::SceneObject* ShownTutorialPart(std::string_view name);
// The companion's message that waits for a tap, if any.
engine::SceneObject* ShownTutorialMessage();

// Presses the target that is pointed at, or turns the page. Call it once a frame.
void FollowTutorial();

}  // namespace journey
