// Offers a video in place of a price, and shows it. Only who has watched it to its end gets what was asked for.

#pragma once

#include <string>

#include "engine/task/task.h"

namespace ui {

struct AdvertisementOffer {
  std::string body;
  uint32_t current, max;  // watched today, of how many
};

// Whether the player has watched it. Refused in a party, which can't be kept waiting.
engine::Task<bool> ConfirmAdvertisement(AdvertisementOffer offer);

}  // namespace ui
