// Loads the asset bundle of an engine scene, which data/resources/SceneNameCrcData.json defines.

#pragma once

#include <string>

#include "engine/rx/disposable.h"

namespace scene {

// Loads the bundle for the next scene; disposing the handle releases it.
rx::Disposable RequestSceneBundle(const std::string& engineScene);

}  // namespace scene
