// Times and ranks as every time-attack screen writes them.

#pragma once

#include <cstdint>
#include <string>

namespace battle {

struct TimeAttackUtil {
  // "01:01.234", with up to three decimal places, which are cut. Dashes for no time.
  static std::string ToTimeString(int64_t milliseconds, uint32_t minorityDigit);
  static std::string ToRankString(uint32_t rank);                  // "-" for 0
  static std::string ToRankString(uint32_t top, uint32_t bottom);  // "11 ～ 20"

  // Missing master rows are logged, and give the default or 0.
  static uint32_t GetMinorityDigitFromContents(uint32_t contentsId, uint32_t otherwise = 3);
  static uint32_t GetProvisionalTime(uint32_t contentsId, uint32_t stageId);
};

}  // namespace battle
