// The `acquired_at` text of an owned record as a sort key.

#pragma once

#include <cstdint>
#include <string>

#include "engine/log.h"
#include "engine/text/parse_number.h"

namespace items {

// Unix seconds; 0, with a logged error, for a text that is no hexadecimal number.
inline uint64_t ParseAcquiredAt(const std::string& text) {
  if (const auto seconds = engine::ParseNumber<uint64_t>(text, 16)) return *seconds;
  engine::LogError("Invalid acquired_at '" + text + "'.");
  return 0;
}

}  // namespace items
