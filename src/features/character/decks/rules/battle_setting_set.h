// When a deck drinks potions by itself, and which ones.

#pragma once

#include <cstdint>

namespace character {

struct BattleSettingSet {
  uint32_t hpUseAt = 0;     // percent of HP
  uint32_t hpUseOrder = 0;  // the size used first: 1 small, 2 medium, 3 large; 0 when never set

  bool operator==(const BattleSettingSet&) const = default;
};

}  // namespace character
