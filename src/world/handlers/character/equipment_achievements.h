#pragma once

#include "world/request.h"

namespace world {

// Call it when equipment has grown: the best piece of each kind is the progress of its achievements.
void NoteEquipmentGrowth(Request& request);

}  // namespace world
