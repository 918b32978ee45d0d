#pragma once

#include "world/request.h"

namespace world {

// Removes the pass of an ended season, so that the next one begins anew. Its unpaid rewards go to the present box.
void EndSeason(Request& request, uint32_t seasonId);

}  // namespace world
