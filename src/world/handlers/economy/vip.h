// The player's VIP rank.

#pragma once

#include "world/request.h"

namespace pmaster {
class ShopItem;
}

namespace world {

// Whether the player's VIP rank lets them buy the item. Each item of a rank is sold once.
bool IsForVipRank(Request& request, const pmaster::ShopItem& product);

}  // namespace world
