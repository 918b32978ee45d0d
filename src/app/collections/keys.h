// Packs small numbers and flags into integers.

#pragma once

#include <cstdint>

namespace app {

// Packs two or three numbers into one key, such as an id and a level.
struct Pack {
  static constexpr uint64_t ToULong(uint32_t upper, uint32_t lower) { return uint64_t(upper) << 32 | lower; }
  static constexpr uint64_t ToULong(uint32_t ui1, uint16_t us1, uint16_t us2) {
    return ToULong(ui1, uint32_t(us1) << 16 | us2);
  }
};

// 128 flags in two words, as records store them: 0 to 63 in the first, 64 to 127 in the second.
struct BitFlagExtend2 {
  uint64_t bitFlag1 = 0, bitFlag2 = 0;

  constexpr void OnBit(int shift) { (shift < 64 ? bitFlag1 : bitFlag2) |= uint64_t(1) << (shift & 63); }
  constexpr bool IsBit(int shift) const { return (shift < 64 ? bitFlag1 : bitFlag2) >> (shift & 63) & 1; }
};

}  // namespace app
