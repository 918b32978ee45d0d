// What a run in low-battery mode shows in place of its battles, without sound or marquee.

#pragma once

#include <cstdint>

#include "engine/rx/disposable.h"

namespace battle {

// Until the result is disposed; empty while there is no window. It tells when that job can rise no further.
rx::Guard ShowLowBatteryOverlay(uint32_t jobId);

}  // namespace battle
