// The client, put together from its modules.

#pragma once

#include <string>

namespace engine {
class FrameLoop;
}

namespace game {

// Instead of the servers of the build information. Before the start.
void UseLocalWorld(const std::string& address);

// Begins with the splash. Whoever calls it steps the frame loop.
void Start();

// Starts the client and steps it until the player is logged in, without the screens on the way.
void LogIn(engine::FrameLoop& loop);

// Starts the client and steps it until a logical scene is shown. Any other name is that of a component that layouts may
// name: it is shown alone.
void StartAt(engine::FrameLoop& loop, const std::string& screen);

}  // namespace game
