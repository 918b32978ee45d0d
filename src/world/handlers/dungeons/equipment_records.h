// Which companions and armours win where: the popular equipment that a stage shows.

#pragma once

#include "world/request.h"

namespace pmaster {
class Stage;
}

namespace world {

// For a victory. The deck in use counts.
void RecordEquipment(Request& request, const pmaster::Stage& stage);

}  // namespace world
