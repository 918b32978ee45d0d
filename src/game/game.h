// The client, put together from its rooms.

#pragma once

#include <string>

namespace engine {
class FrameLoop;
}

namespace game {

// Begins with the splash. Whoever calls it steps the frame loop.
void Start();

// Starts the client and steps it until a logical scene is shown. Any other name is that of a component that layouts may
// name: it is shown alone.
void StartAt(engine::FrameLoop& loop, const std::string& screen);

}  // namespace game
