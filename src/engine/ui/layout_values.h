// How layouts write colours, rectangles and pictures.

#pragma once

#include "engine/graphics/material.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/layout.h"

namespace engine {

void ReadValue(const Layout& layout, Color& value);   // a name of the theme, or [1, 0.5, 0, 1], alpha optional
void ReadValue(const Layout& layout, Rect& value);    // [x, y, width, height]
void ReadValue(const Layout& layout, Border& value);  // [left, bottom, right, top]
// "Icons/sword", { "image": "Icons/sword" }, { "svg": "<svg …" }, or without a picture { "name": "frame", "size": [64,
// 64] }
void ReadValue(const Layout& layout, TexturePtr& value);
// The same with "border": [8, 8, 8, 8].
void ReadValue(const Layout& layout, SpritePtr& value);
// Its name, or { "name": "body1", "shader": "Unlit", "values": { "_Alpha": 0.5, "_Color": [1, 0, 0], "_MainTex":
// "Icons/a" } }. Colours are the values whose names contain "Color", textures those with "Tex".
void ReadValue(const Layout& layout, MaterialPtr& value);

template <class T>
void ReadIfGiven(const Layout& layout, std::string_view name, T& value) {
  if (const Layout given = layout[name]) given.Read(value);
}

}  // namespace engine
