// Reports that the device can't save the player's data, such as when its disk is full.

#pragma once

#include "engine/rx/observable.h"

namespace app {

// Emits on the main thread, once for each file until it can be written again.
rx::Observable<rx::Unit> ObserveSaveFailure();

}  // namespace app
