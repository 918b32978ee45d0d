#pragma once

#include "engine/rx/disposable.h"

namespace app {

// The screen dims and locks when the system's settings say so, but not before every such guard is released: films,
// downloads and the player's own wish hold one each.
rx::Guard KeepScreenAwake();

}  // namespace app
