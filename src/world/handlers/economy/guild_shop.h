// What a guild's shop does besides selling goods.

#pragma once

#include "world/request.h"

namespace pmaster {
class ShopItem;
}
namespace pmisc {
class GuildShopItem;
}

namespace world {

// Whether the player and their guild have reached what the goods ask for.
bool IsReleased(Request& request, const pmaster::ShopItem& product);
// A guild's goods are for its members, and some for its leader alone. Others are refused.
void RequireCustomer(Request& request, const pmaster::ShopItem& product);

// What all members have bought together. Its purchase count is the level for a buff, which begins at the first.
pmisc::GuildShopItem& GuildRecord(Request& request, const pmaster::ShopItem& product);

// Starts a buff for a day or adds one, or starts every one that doesn't run yet, and charges for it. False for other
// goods.
bool BuyBuff(Request& request, const pmaster::ShopItem& product);
// A boost for the guild contest. Assault orders are counted.
void StartContestBoost(Request& request, const pmaster::ShopItem& product, uint32_t quantity);

}  // namespace world
