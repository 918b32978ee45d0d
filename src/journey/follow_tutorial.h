// Does what a tutorial asks of the player.

#pragma once

#include <string_view>

namespace engine {
class SceneObject;
}

namespace journey {

// Returns a part of the tutorial screen, or null while it isn't shown.
engine::SceneObject* ShownTutorialPart(std::string_view name);
// Returns the message that waits for a tap, if any.
engine::SceneObject* ShownTutorialMessage();

// Presses the target to which the tutorial points, or turns the page. Call it once a frame.
void FollowTutorial();

}  // namespace journey
