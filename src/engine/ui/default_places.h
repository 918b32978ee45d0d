// Default positions of widgets without a layout.

#pragma once

namespace engine {

class SceneObject;

// Distributes the area of `root` among its widgets in rows or columns, recursively, so that every part of a screen is
// visible and usable. Widgets with a position keep it.
void PlaceByDefault(SceneObject& root);

}  // namespace engine
