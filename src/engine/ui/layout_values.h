// How layouts write colours, rectangles and pictures.

#pragma once

#include "engine/graphics/material.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/layout.h"

namespace engine {

void ReadValue(const Layout& layout, Color& value);   // a name of the theme, or [1, 0.5, 0, 1], alpha optional
void ReadValue(const Layout& layout, Rect& value);    // [x, y, width, height]
void ReadValue(const Layout& layout, Border& value);  // [left, bottom, right, top]
// { "name": "frame", "size": [64, 64] }
void ReadValue(const Layout& layout, TexturePtr& value);
// The same with "border": [8, 8, 8, 8].
void ReadValue(const Layout& layout, SpritePtr& value);
void ReadValue(const Layout& layout, MaterialPtr& value);  // its name

}  // namespace engine
