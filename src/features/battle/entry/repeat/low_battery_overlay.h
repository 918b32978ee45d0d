// The screen of a repeat run in low-battery mode, which hides its battles. It plays no sound.

#pragma once

#include <cstdint>

#include "engine/rx/disposable.h"

namespace battle {

// Shows the screen until the result is disposed. Returns an empty guard if there is no window. The screen tells when
// the job reaches its highest level.
rx::Guard ShowLowBatteryOverlay(uint32_t jobId);

}  // namespace battle
