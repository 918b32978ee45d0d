// Offers the player's special sales.

#pragma once

#include "engine/task/task.h"
#include "scene/navigation/scene_navigator.h"

namespace economy {

// Ends when the player has closed it. A sale that the master data lacks is left out.
engine::Task<> ShowSpecialSale(uint32_t saleId, scene::SceneNavigator navigator);

// Those that a stage's clear has unlocked, one after the other, unless they are over or sold out. They are offered
// once.
engine::Task<> OfferUnlockedSales(scene::SceneNavigator navigator);

}  // namespace economy
