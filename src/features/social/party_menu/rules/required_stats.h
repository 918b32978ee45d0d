// What a player needs to join a party, as its leader has set it.

#pragma once

#include <cstdint>
#include <string>

namespace social {

struct RequiredStats {
  uint64_t power = 0;  // 0 here and below: it doesn't matter
  uint32_t jobLevel = 0;

  struct Entry {
    std::string text;
    bool isOn = false;
  };
  // Reads what was typed, and says why it can't be used; empty when it can. Both texts have to be numbers, also that of
  // a condition that is off.
  std::string Read(const Entry& typedPower, const Entry& typedLevel);
};

}  // namespace social
