// Names for the simulated pointer in tests: support::Press("footer/buy").

#pragma once

#include "engine/simulation/pointer.h"

namespace support {
using namespace engine::simulation;
}
