// HP and MP of one character on the war field.

#pragma once

#include <cmath>
#include <string>

#include "engine/values/rounding.h"

namespace gvg {

// Pairs a current value with its maximum, where a maximum of 0 marks a slot without a character.
struct LifeStatus {
  int32_t current = 0, max = 0;

  bool IsDisabled() const { return max == 0; }
  bool IsEmpty() const { return current == 0; }
  bool IsFull() const { return current == max; }
  float Rate() const { return max < 1 ? 0 : static_cast<float>(current) / static_cast<float>(max); }
  std::string ToString() const { return std::to_string(current) + "/" + std::to_string(max); }

  void Full() { current = max; }
  // Rounds up, so a small positive rate doesn't leave a character dead: half of 5 becomes 3.
  void SetRate(float rate) { current = engine::TruncateTo<int32_t>(std::ceil(static_cast<float>(max) * rate)); }
};

// Slots without a character are disabled.
struct BasicStatus {
  LifeStatus hp, mp;

  // Also true for a disabled slot, whose HP is 0 too; IsAlive therefore checks both.
  bool IsDead() const { return hp.IsEmpty(); }
  bool IsDisabled() const { return hp.IsDisabled(); }
  bool IsAlive() const { return !IsDisabled() && !IsDead(); }

  void FullRecovery() {
    hp.Full();
    mp.Full();
  }
};

}  // namespace gvg
