#pragma once

#include "engine/rx/disposable.h"

namespace ui {

// Mutes music, sound effects, voices and movies until the guard is released.
rx::Guard Mute();

}  // namespace ui
