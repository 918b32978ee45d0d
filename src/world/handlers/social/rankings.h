#pragma once

#include "world/request.h"

namespace world {

// The player's best places so far, by which they earn titles.
void NotePlaces(Request& request);

}  // namespace world
