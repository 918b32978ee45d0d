// The field is divided into nine by nine sectors, which players use to name places. Each side counts from its own end.

#pragma once

#include <string>

#include "features/gvg/war/rules/constants.h"
#include "features/gvg/war/rules/map/pos.h"

namespace gvg {

// "A 9" is the lower left corner.
std::string SectorLabel(Pos pos, eTeam team);

}  // namespace gvg
