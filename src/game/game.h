// The client, put together from its modules.

#pragma once

#include <string>

namespace engine {
class FrameLoop;
}

namespace game {

// Makes the client use the world at that address instead of the servers in the build information. Call it before the
// start.
void UseLocalWorld(const std::string& address);

// Starts with the splash screen. The caller steps the frame loop.
void Start();

// Starts the client and steps it until the player is logged in, without the screens on the way.
void LogIn(engine::FrameLoop& loop);

// Starts the client and steps it until a scene is shown. If no scene has that name, it is that of a component, which is
// shown alone.
void StartAt(engine::FrameLoop& loop, const std::string& screen);

}  // namespace game
