// How much the player has enhanced equipment, for the advertising partner's milestones.

#pragma once

#include "engine/rx/observable.h"

namespace goals {

// The counter of the achievement that the master data names for it, now and at each change. Nothing without one.
rx::Observable<uint32_t> ObserveEnhancementProgress();

}  // namespace goals
