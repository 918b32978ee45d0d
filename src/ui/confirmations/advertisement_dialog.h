// Offers to watch a video instead of paying a price. The player must watch it to the end.

#pragma once

#include <string>

#include "engine/task/task.h"

namespace ui {

struct AdvertisementOffer {
  std::string body;
  uint32_t current, max;  // videos watched today, and their maximum
};

// Whether the player has watched it. The offer is refused when no video is left, as after the end of its period, and in
// a party, which can't be kept waiting.
engine::Task<bool> ConfirmAdvertisement(AdvertisementOffer offer);

}  // namespace ui
