// Registers the engine scenes with which the client starts.

#pragma once

namespace scene {

// "boot" creates the router and the window layers, which exist until the client ends. Other scenes are registered by
// the features that own the screens: engine::Scenes::Register("shop", …).
void RegisterEngineScenes();

}  // namespace scene
