// The time in seconds until a command can be used again.

#pragma once

#include <algorithm>

namespace battle {

struct CoolTime {
  float value = 0;         // the whole time
  float currentValue = 0;  // the elapsed time

  float Progress() const { return value > 0 ? std::clamp(currentValue / value, 0.0f, 1.0f) : 1; }
  // Returns true for NaN, too, which would otherwise block the command forever.
  bool IsCompleted() const { return !(Progress() < 1); }
  void Advance(float dt) { currentValue += dt; }

  // Returns whether a cool time has started between two updates.
  static bool ProgressStarted(float previous, float current) { return previous >= 1 && current >= 0; }
  static bool ProgressExit(float previous, float current) { return previous < 1 && current >= 1; }
};

}  // namespace battle
