// Formats times and ranks for all time-attack screens.

#pragma once

#include <cstdint>
#include <string>

namespace battle {

struct TimeAttackUtil {
  // Returns for example "01:01.234". `minorityDigit` is the number of decimal places, up to three; others are cut off.
  // Returns dashes if there is no time.
  static std::string ToTimeString(int64_t milliseconds, uint32_t minorityDigit);
  static std::string ToRankString(uint32_t rank);                  // "-" for 0
  static std::string ToRankString(uint32_t top, uint32_t bottom);  // for example "11 ～ 20"

  // Log missing master data, and return the default or 0.
  static uint32_t GetMinorityDigitFromContents(uint32_t contentsId, uint32_t otherwise = 3);
  static uint32_t GetProvisionalTime(uint32_t contentsId, uint32_t stageId);
};

}  // namespace battle
