// Offers the player's special sales.

#pragma once

#include "engine/task/task.h"
#include "scene/navigation/scene_navigator.h"

namespace economy {

// Shows a sale; done when the player has closed it. Ignores a sale that the master data lacks.
engine::Task<> ShowSpecialSale(uint32_t saleId, scene::SceneNavigator navigator);

// Offers the sales that a cleared stage has unlocked, one after the other, unless they are over or sold out. Each is
// offered once.
engine::Task<> OfferUnlockedSales(scene::SceneNavigator navigator);

}  // namespace economy
