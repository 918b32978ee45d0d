// Draws the options of equipment: additional stats that a piece gets by chance.

#pragma once

#include "world/request.h"

namespace world {

// Returns the id of a pmaster.TargetParamOption, or 0 if the piece can have none.
uint32_t DrawOption(Request& request, const puser::Equipment& piece);
// Gives a new piece its options: one from rarity 2 on, two from rarity 4 and three from rarity 6.
void DrawOptions(Request& request, puser::Equipment& piece);

}  // namespace world
