// What the player is asked and told on the way to a purchase.

#pragma once

#include "engine/task/task.h"
#include "features/economy/shop/purchase/product_purchase.h"
#include "scene/navigation/scene_navigator.h"

namespace economy {

// Says that there isn't enough of the currency, and leads to where there is more if the player wants to.
engine::Task<> TellShortage(ProductPurchasePtr purchase, scene::SceneNavigator navigator);

// Shows how many red and blue orbs a price in red orbs takes.
engine::Task<bool> ConfirmOrbConsumption(uint32_t price);
// Makes every other confirmation of a price in orbs ask the same way.
void UseOrbConsumptionEverywhere();

// How many, up to `most`. 0 when it is closed.
engine::Task<uint32_t> AskPurchaseQuantity(ShopItemPtr item, uint32_t most);

}  // namespace economy
