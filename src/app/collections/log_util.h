#pragma once

#include "engine/log.h"

namespace app {

// For faults in collections, so that they are easy to find in the log.
inline void LogForCollection(std::string_view log) { engine::LogError("[Collection] " + std::string(log)); }

}  // namespace app
