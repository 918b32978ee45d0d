// Offers to watch a video instead of paying a price. The player must watch it to the end.

#pragma once

#include <functional>
#include <string>

#include "engine/task/task.h"

namespace ui {

struct AdvertisementOffer {
  std::string body;
  uint32_t current, max;  // videos watched today, and their maximum
};

// Returns whether the player has watched the video.
engine::Task<bool> ConfirmAdvertisement(AdvertisementOffer offer);

// Videos aren't offered in a party, whose other players would have to wait. This function tells whether the player is
// in one.
void UseIsInParty(std::function<bool()> isInParty);

}  // namespace ui
