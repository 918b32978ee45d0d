// Connects the modules: sets the functions that lower modules need of higher ones, and registers the features.

#pragma once

namespace game {

// Call it once, before the first scene.
void WireModules();
// Registers the scenes and layout classes of all features. WireModules() calls it.
void RegisterAreas();

}  // namespace game
