// The component classes that layouts can name in "@type": the engine's widgets, and those passed to RegisterComponent.

#pragma once

#include <span>
#include <string>

#include "engine/scene/kind.h"

namespace engine {

// Finds a class by its name, "ItemView", or with its namespace, "items/ItemView". If several classes share the name,
// the one in the innermost `enclosing` view's namespace is used. Throws FormatError if none or several match.
Kind& LayoutClass(const std::string& name, std::span<const Kind* const> enclosing);

}  // namespace engine
