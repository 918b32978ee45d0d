// What the player has to hear when the device can't keep their settings.

#pragma once

#include "engine/rx/observable.h"

namespace app {

// On the main thread, once for a file until it can be written again.
rx::Observable<rx::Unit> ObserveSaveFailure();

}  // namespace app
