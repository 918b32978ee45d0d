// Scene objects that ship with the client as layouts, to be copied with engine::Instantiate.

#pragma once

#include <memory>
#include <string>

#include "engine/scene/scene_object.h"

namespace figures {

// Inactive, and destroyed with its last holder. Null, and an error in the log, if the resource is missing or broken.
std::shared_ptr<engine::SceneObject> LoadPrefab(const std::string& path);

// Lets prefabs name the components of models and effects. Everything here that loads a prefab calls it.
void RegisterFigureComponents();

}  // namespace figures
