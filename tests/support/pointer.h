// The simulated pointer under the names that tests use: support::Press("footer/buy").

#pragma once

#include "engine/simulation/pointer.h"

namespace support {
using namespace engine::simulation;
}
