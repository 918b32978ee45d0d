// The options that equipment gets by chance.

#pragma once

#include "world/request.h"

namespace world {

// A row of pmaster.TargetParamOption; 0 for a piece that can have none.
uint32_t DrawOption(Request& request, const puser::Equipment& piece);
// What a new piece begins with: one option from rarity 2 on, two from 4 and three from 6.
void DrawOptions(Request& request, puser::Equipment& piece);

}  // namespace world
