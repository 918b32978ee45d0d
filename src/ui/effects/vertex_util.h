// Measures on meshes that the mesh effects share.

#pragma once

#include <span>

#include "engine/ui/mesh.h"

namespace ui {

// What the vertices span: their places, or their points in the texture.
engine::Rect GetRect(std::span<const engine::UiVertex> vertexes);
engine::Rect GetUVRect(std::span<const engine::UiVertex> vertexes);

// The middle one of nine slices.
engine::Rect GetNiceSlicedSpriteCenterRect(std::span<const engine::UiVertex> vertexes);
engine::Rect GetNiceSlicedSpriteCenterUVRect(std::span<const engine::UiVertex> vertexes);

}  // namespace ui
