// The progress of a navigating character in the latest frames.

#pragma once

#include <deque>
#include <optional>

namespace battle {

class ProgressHistory {
 public:
  // Call in each frame with the remaining distance.
  void Add(float remainingDistance, float seconds);
  bool IsStuck() const { return isStuck; }  // true if it moved less than one unit in a third of a second
  float GetSecondSpeed() const;             // in units per second; 0 without a history
  void LogStuck() const;

 private:
  struct Step {
    float distance = 0, seconds = 0;
  };
  Step Total() const;

  std::deque<Step> steps;
  std::optional<float> lastRemainingDistance;
  bool isStuck = false;
};

}  // namespace battle
