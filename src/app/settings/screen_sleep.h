#pragma once

#include "engine/rx/disposable.h"

namespace app {

// Keeps the screen from dimming and locking until the last guard is released. Films, downloads and the player's setting
// use it.
rx::Guard KeepScreenAwake();

}  // namespace app
