// The popular equipment of each stage, counted from the decks that have won there.

#pragma once

#include "world/request.h"

namespace pmaster {
class Stage;
}

namespace world {

// Counts the player's current deck as a winning one.
void RecordEquipment(Request& request, const pmaster::Stage& stage);

}  // namespace world
