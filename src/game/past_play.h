// The device remembers which dungeons the player has opened with a tap, and what they have seen. Somebody who has
// played for long elsewhere would find all dungeons closed on this one, and old deck positions marked as new.

#pragma once

#include "engine/rx/disposable.h"

namespace game {

// Makes up for it once the home field is shown.
rx::Disposable RecallPastPlay();

}  // namespace game
