// The rules of a guild's shop: who may buy, buffs, and boosts for the guild contest.

#pragma once

#include "world/request.h"

namespace pmaster {
class ShopItem;
}
namespace pmisc {
class GuildShopItem;
}

namespace world {

// Whether the player and their guild meet the item's release condition.
bool IsReleased(Request& request, const pmaster::ShopItem& product);
// Refuses players who may not buy it: a guild's goods are for its members, and some for its leader alone.
void RequireCustomer(Request& request, const pmaster::ShopItem& product);

// The guild's own record of an item. For a buff, its purchase count is the level, which starts at 1.
pmisc::GuildShopItem& GuildRecord(Request& request, const pmaster::ShopItem& product);

// Starts a buff for a day or adds one, or starts every one that doesn't run yet, and charges for it. False for other
// goods.
bool BuyBuff(Request& request, const pmaster::ShopItem& product);
// Starts a boost for the guild contest. Assault orders are limited, and counted here.
void StartContestBoost(Request& request, const pmaster::ShopItem& product, uint32_t quantity);

}  // namespace world
