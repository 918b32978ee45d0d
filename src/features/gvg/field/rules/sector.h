// Players name the places of the field by nine by nine sectors, each side as it sees the field.

#pragma once

#include <string>

#include "features/gvg/war/rules/constants.h"
#include "features/gvg/war/rules/map/pos.h"

namespace gvg {

// "A 9" is the lower left corner.
std::string SectorLabel(Pos pos, eTeam team);

}  // namespace gvg
