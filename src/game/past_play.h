// What a player has seen and opened is saved on their device: dungeons, deck positions, shop tabs, videos, the guests'
// book, and the question for a review after the tutorial of their room. On a new device a seasoned player would find
// all dungeons closed and everything marked as new, and would be asked for a review before having played there.

#pragma once

#include "engine/rx/disposable.h"

namespace game {

// Saves this for a seasoned player, once the home field is shown. What is seen is saved only at the player's first
// start on the device: later it would end the badges of what is new to them, too.
rx::Disposable RecallPastPlay();

}  // namespace game
