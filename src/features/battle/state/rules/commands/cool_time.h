// The time until a command can be used again, in seconds.

#pragma once

#include <algorithm>

namespace battle {

struct CoolTime {
  float value = 0;         // in full
  float currentValue = 0;  // elapsed

  float Progress() const { return value > 0 ? std::clamp(currentValue / value, 0.0f, 1.0f) : 1; }
  bool IsCompleted() const { return !(Progress() < 1); }  // a NaN from the server must not block the command
  void Advance(float dt) { currentValue += dt; }

  // For two consecutive progress values.
  static bool ProgressStarted(float previous, float current) { return previous >= 1 && current >= 0; }
  static bool ProgressExit(float previous, float current) { return previous < 1 && current >= 1; }
};

}  // namespace battle
