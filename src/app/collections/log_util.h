#pragma once

#include "engine/log.h"

namespace app {

// Logs errors of collections with a prefix to search for.
inline void LogForCollection(std::string_view log) { engine::LogError("[Collection] " + std::string(log)); }

}  // namespace app
