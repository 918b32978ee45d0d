#pragma once

#include "engine/rx/disposable.h"

namespace app {

// 60 frames a second, whatever the player chose, until every such guard is released: films and the way to a scene hold
// one each.
rx::Guard RaiseFrameRate();

// The player's choice, which holds while there is no such guard.
void SetFrameRate(int framesPerSecond);

}  // namespace app
