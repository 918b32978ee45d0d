// Which dungeons a player has opened with a tap, which deck positions they have seen, and whether they were asked for a
// review after the tutorial of their room, is saved on their device. On a new device a seasoned player would find all
// dungeons closed and old positions marked as new, and would be asked for a review before having played there.

#pragma once

#include "engine/rx/disposable.h"

namespace game {

// Saves this for a seasoned player, once the home field is shown.
rx::Disposable RecallPastPlay();

}  // namespace game
