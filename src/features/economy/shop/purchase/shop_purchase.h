// A purchase from the first question to the server's answer.

#pragma once

#include "features/economy/shop/purchase/product_purchase.h"
#include "scene/navigation/scene_navigator.h"

namespace economy {

// Returns none if the player has cancelled or can't buy; they have been told why. The caller runs
// one at a time, so that a second tap buys nothing.
engine::Task<std::optional<ProductPurchaseResult>> RunPurchase(ProductPurchasePtr purchase,
                                                               scene::SceneNavigator navigator);

}  // namespace economy
