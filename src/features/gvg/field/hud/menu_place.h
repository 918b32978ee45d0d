#pragma once

#include <glm/vec3.hpp>

#include "engine/scene/scene_object.h"

namespace gvg {

// Places a menu below a point of the field, but above the building bar and between the sides of the screen.
void HangFrom(engine::SceneObject& menu, const glm::vec3& point);

}  // namespace gvg
