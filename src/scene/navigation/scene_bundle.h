// The asset bundle that holds an engine scene. data/resources/SceneNameCrcData.json says which one it is.

#pragma once

#include <string>

#include "engine/rx/disposable.h"

namespace scene {

// Loads it for the next scene, until the handle ends.
rx::Disposable RequestSceneBundle(const std::string& engineScene);

}  // namespace scene
