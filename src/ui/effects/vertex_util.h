// Measurements of meshes for the mesh effects.

#pragma once

#include <span>

#include "engine/ui/mesh.h"

namespace ui {

// Returns the bounds of the vertices' positions or texture coordinates.
engine::Rect GetRect(std::span<const engine::UiVertex> vertexes);
engine::Rect GetUVRect(std::span<const engine::UiVertex> vertexes);

// Returns the centre of a nine-slice mesh.
engine::Rect GetNiceSlicedSpriteCenterRect(std::span<const engine::UiVertex> vertexes);
engine::Rect GetNiceSlicedSpriteCenterUVRect(std::span<const engine::UiVertex> vertexes);

}  // namespace ui
