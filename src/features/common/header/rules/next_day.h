// Emits each time that a game day begins, which changes what screens offer.

#pragma once

#include "engine/rx/observable.h"

namespace common {

rx::Observable<rx::Unit> ObserveNextDay();

}  // namespace common
