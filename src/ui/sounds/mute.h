#pragma once

#include "engine/rx/disposable.h"

namespace ui {

// Keeps music, sound effects, voices and movies silent while the guard lives.
rx::Guard Mute();

}  // namespace ui
