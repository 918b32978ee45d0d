// Packs of the shop that pay out while they run.

#pragma once

#include "world/request.h"

namespace pmaster {
class ShopItem;
}

namespace world {

// Starts a bought pack, or extends it without touching what it has paid. False for goods that have no term.
bool StartPack(Request& request, const pmaster::ShopItem& product, puser::ShopItem& bought);
// The player has come on another day.
void CountPackLogins(Request& request);

}  // namespace world
