// The `acquired_at` text of an owned record as a sort key.

#pragma once

#include <charconv>
#include <cstdint>
#include <string>

#include "engine/log.h"

namespace items {

// Unix seconds; 0, with a logged error, for a text that is no hexadecimal number.
inline uint64_t ParseAcquiredAt(const std::string& text) {
  uint64_t seconds = 0;
  const char* const end = text.data() + text.size();
  const auto result = std::from_chars(text.data(), end, seconds, 16);
  if (result.ec == std::errc() && result.ptr == end) return seconds;
  engine::LogError("Invalid acquired_at '" + text + "'.");
  return 0;
}

}  // namespace items
