// The player's VIP rank.

#pragma once

#include "world/request.h"

namespace pmaster {
class ShopItem;
}

namespace world {

// False for goods of a higher rank, and for those of a rank that the player has bought already.
bool IsForVipRank(Request& request, const pmaster::ShopItem& product);

// One point for each blue orb that a price takes; enough of them raise the rank.
void EarnVipPoints(Request& request, uint64_t points);

}  // namespace world
