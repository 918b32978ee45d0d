// Counts the videos that a player watches instead of paying.

#pragma once

#include "world/request.h"

namespace world {

// Counts one view of an advertising slot. Refuses the request if no view is left in this period.
void CountAdvertisementView(Request& request, uint32_t advertisingId);

}  // namespace world
