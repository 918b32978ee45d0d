// Packs of the shop that pay out while they run.

#pragma once

#include "world/request.h"

namespace pmaster {
class ShopItem;
}

namespace world {

// Starts a bought pack, or extends it without touching what it has paid. False for goods that aren't packs. A pack with
// steps runs until the last one is collected.
bool StartPack(Request& request, const pmaster::ShopItem& product, puser::ShopItem& bought);
// Counts today as a login day for the packs that pay by them.
void UpdatePacks(Request& request);

}  // namespace world
