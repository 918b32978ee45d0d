// The engine scenes that the client starts with.

#pragma once

namespace scene {

// "boot" brings the router and the window layers, which stay for good. The others show a placeholder until the room
// that owns the screen registers it: engine::Scenes::Register("shop", …).
void RegisterEngineScenes();

}  // namespace scene
