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

// Whether the player has watched it.
engine::Task<bool> ConfirmAdvertisement(AdvertisementOffer offer);

// Players of a party can't be kept waiting. The party's room says whether there is one.
void UseIsInParty(std::function<bool()> isInParty);

}  // namespace ui
