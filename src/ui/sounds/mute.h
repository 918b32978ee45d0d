#pragma once

#include <functional>

#include "engine/rx/disposable.h"

namespace ui {

// Keeps music, voices and movies silent while the guard lives.
rx::Guard Mute();
// Whoever plays them does it.
void UseMute(std::function<rx::Disposable()> mute);

}  // namespace ui
