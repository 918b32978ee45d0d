// What a guild's shop does besides selling goods.

#pragma once

#include "world/request.h"

namespace pmaster {
class ShopItem;
}

namespace world {

// Starts a buff for a day, or every one that doesn't run yet, and charges for it. False for other goods.
bool BuyBuff(Request& request, const pmaster::ShopItem& product);

}  // namespace world
