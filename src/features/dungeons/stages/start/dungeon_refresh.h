// The signal at which views ask a start check again.

#pragma once

#include "engine/rx/observable.h"

namespace dungeons {

// Emits at once, every second, and whenever the stored data or the party changes.
rx::Observable<rx::Unit> ObserveStartConditions();

}  // namespace dungeons
