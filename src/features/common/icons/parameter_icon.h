// The icon of a character stat.

#pragma once

#include "engine/ui/image.h"
#include "features/character/stats/rules/parameter.h"

namespace common {

// Null for the few kinds that have no icon.
engine::SpritePtr ParameterIcon(character::Parameter kind);

}  // namespace common
