// The stock of an event's exchange.

#pragma once

#include "pmaster/item.pb.h"
#include "world/request.h"

namespace world {

// Takes exchanges from the stock. Refuses the request if the event is over or the stock too small.
void TakeFromStock(Request& request, const pmaster::Exchange& exchange, uint32_t count);

}  // namespace world
