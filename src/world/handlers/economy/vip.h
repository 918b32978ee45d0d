// The player's VIP rank.

#pragma once

#include "world/request.h"

namespace pmaster {
class ShopItem;
}

namespace world {

// False for goods of a higher rank, and for those of a rank that the player has bought already.
bool IsForVipRank(Request& request, const pmaster::ShopItem& product);

}  // namespace world
