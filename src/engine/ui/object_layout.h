// The "@" keys of a layout that say how an object looks and where it stands (docs/layouts.md lists them).

#pragma once

#include "engine/scene/layout.h"

namespace engine {

class SceneObject;

// Gives the object its box, size and place. A key that no layout knows is a FormatError.
void ApplyObjectKeys(SceneObject& object, const Layout& layout);

// The list under "@row", "@column", "@grid" or "@stack", if there is one.
Layout ArrangedItems(const Layout& layout);

}  // namespace engine
