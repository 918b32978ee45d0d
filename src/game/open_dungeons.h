// The device remembers which dungeons the player has opened with a tap. Somebody who has played for long elsewhere
// would find all of them closed on this one.

#pragma once

#include "engine/rx/disposable.h"

namespace game {

// Opens those whose conditions are met, once the home field is shown.
rx::Disposable OpenDungeonsAtHome();

}  // namespace game
