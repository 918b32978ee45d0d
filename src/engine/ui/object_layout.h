// The "@" keys in a layout, which define an object's look and position. docs/layouts.md lists them.

#pragma once

#include "engine/scene/layout.h"

namespace engine {

class SceneObject;

// Applies the box, size and position. Throws FormatError for an unknown key.
void ApplyObjectKeys(SceneObject& object, const Layout& layout);

// Returns the list under "@row", "@column", "@grid" or "@stack", if there is one.
Layout ArrangedItems(const Layout& layout);

}  // namespace engine
