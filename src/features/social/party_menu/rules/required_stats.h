// The conditions for joining a party, set by its leader.

#pragma once

#include <cstdint>
#include <string>

namespace social {

struct RequiredStats {
  uint64_t power = 0;  // 0 is no condition, for both values
  uint32_t jobLevel = 0;

  struct Entry {
    std::string text;
    bool isOn = false;
  };
  // Parses the typed numbers. Returns the error message, or an empty text. Both must be numbers, even if their
  // condition is off.
  std::string Read(const Entry& typedPower, const Entry& typedLevel);
};

}  // namespace social
