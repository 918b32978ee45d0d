// The texts beside an item of the shop.

#pragma once

#include <string>

namespace economy {

class ShopItem;

// "New", "Popular"; empty without a label.
std::string LabelText(const ShopItem& item);
// "Active for 23:59:59"; empty for buffs that don't run, and for other goods.
std::string RunningBuffText(const ShopItem& item);
// The days that a pack still runs, the level of a buff and how long it runs, the step of a gacha, how often the item
// can still be bought, when it is free again, what comes with it, and when the sale ends: each on a line of its own. Of
// a locked item only the last.
std::string PurchaseTerms(const ShopItem& item);

}  // namespace economy
