// The monsters that an event sends into the battles of a content.

#pragma once

#include <cstdint>
#include <vector>

#include "engine/values/date_time.h"

namespace pmaster {
class Stage;
}

namespace world {

// The stage's waves with the event's in place of the first. Empty if no event runs, or the stage has one wave.
std::vector<uint32_t> WavesWithEventMonsters(const pmaster::Stage& stage, engine::DateTime now);

}  // namespace world
