#pragma once

#include <glm/vec3.hpp>

#include "engine/scene/scene_object.h"

namespace gvg {

// A menu hangs from a point of the field, but stays above the building bar.
void HangFrom(engine::SceneObject& menu, const glm::vec3& point);

}  // namespace gvg
