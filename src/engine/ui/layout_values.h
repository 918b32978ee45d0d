// Reads colours, rectangles and pictures from layouts.

#pragma once

#include "engine/graphics/material.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/layout.h"

namespace engine {

void ReadValue(const Layout& layout, Color& value);   // a colour of the theme, or [1, 0.5, 0, 1] with an optional alpha
void ReadValue(const Layout& layout, Rect& value);    // [x, y, width, height]
void ReadValue(const Layout& layout, Border& value);  // [left, bottom, right, top]
// Reads "Icons/sword", { "image": "Icons/sword" } or { "svg": "<svg …" }; { "name": "frame", "size": [64, 64] } is a
// texture without pixels.
void ReadValue(const Layout& layout, TexturePtr& value);
// Reads the same formats, optionally with "border": [8, 8, 8, 8].
void ReadValue(const Layout& layout, SpritePtr& value);
// Reads a material's name, or { "name": "body1", "shader": "Unlit", "values": { "_Alpha": 0.5, "_Color": [1, 0, 0],
// "_MainTex": "Icons/a" } }. Values whose name contains "Color" are colours, those with "Tex" textures.
void ReadValue(const Layout& layout, MaterialPtr& value);

template <class T>
void ReadIfGiven(const Layout& layout, std::string_view name, T& value) {
  if (const Layout given = layout[name]) given.Read(value);
}

}  // namespace engine
