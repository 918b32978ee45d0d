// The 3D background of a field, such as the player's room or the guild's square.

#pragma once

#include <cstdint>

#include "engine/scene/weak.h"
#include "engine/task/task.h"

namespace engine {
class SceneObject;
}  // namespace engine

namespace home {

// Downloads the stage map and shows it under `parent`, with its light. Throws InvalidOperation if there is no such map.
engine::Task<engine::Weak<engine::SceneObject>> LoadFieldStage(uint32_t mapId,
                                                               engine::Weak<engine::SceneObject> parent);

}  // namespace home
