// Videos that the player watches in place of a price.

#pragma once

#include "world/request.h"

namespace world {

// Counts one view of a slot, or refuses when none is left in this period.
void CountAdvertisementView(Request& request, uint32_t advertisingId);

}  // namespace world
