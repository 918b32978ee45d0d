#pragma once

#include "engine/rx/disposable.h"

namespace app {

// Raises the frame rate to 60 until the last guard is released, whatever the player has set. Films and scene changes
// use it.
rx::Guard RaiseFrameRate();

// Sets the frame rate for the time without such guards.
void SetFrameRate(int framesPerSecond);

}  // namespace app
