// Gives the lower modules what they need of those above them, and registers the features.

#pragma once

namespace game {

// Once, before the first scene.
void WireModules();
// The scenes and layout classes of all features; part of WireModules.
void RegisterAreas();

}  // namespace game
