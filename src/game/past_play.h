// Which dungeons a player has opened with a tap, and which deck positions they have seen, is saved on their device. On
// a new device a seasoned player would find all dungeons closed and old positions marked as new.

#pragma once

#include "engine/rx/disposable.h"

namespace game {

// Opens the dungeons and marks the positions as seen, once the home field is shown.
rx::Disposable RecallPastPlay();

}  // namespace game
