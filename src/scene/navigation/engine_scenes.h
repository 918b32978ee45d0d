// The engine scenes that the client starts with.

#pragma once

namespace scene {

// "boot" brings the router and the window layers, which stay for good. The others are registered by the features that
// own the screens: engine::Scenes::Register("shop", …).
void RegisterEngineScenes();

}  // namespace scene
