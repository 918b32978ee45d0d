// The classes that layouts name by "@type": the engine's widgets, and those given to RegisterComponents.

#pragma once

#include <span>
#include <string>

#include "engine/scene/kind.h"

namespace engine {

// By its name, "ItemView", or with its namespace, "items/ItemView". Where several classes share a name, it means the
// one in the namespace of the innermost of the `enclosing` views. Throws FormatError if that leaves none or several.
Kind& LayoutClass(const std::string& name, std::span<const Kind* const> enclosing);

}  // namespace engine
