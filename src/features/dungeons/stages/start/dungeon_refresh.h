// When the views of a start check look at it again.

#pragma once

#include "engine/rx/observable.h"

namespace dungeons {

// At once, every second, and whenever the stored data or the party changes.
rx::Observable<rx::Unit> ObserveStartConditions();

}  // namespace dungeons
