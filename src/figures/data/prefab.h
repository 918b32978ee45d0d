// Loads scene objects from layouts that ship with the client, to be copied with engine::Instantiate.

#pragma once

#include <memory>
#include <string>

#include "engine/scene/scene_object.h"

namespace figures {

// The prefab is inactive and destroyed with its last reference. Null, with a logged error, if the resource is missing
// or invalid.
std::shared_ptr<engine::SceneObject> LoadPrefab(const std::string& path);

// Makes the components of models and effects available to prefabs. All functions here that load prefabs call it.
void RegisterFigureComponents();

}  // namespace figures
