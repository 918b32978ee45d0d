// How far a navigating character came in its latest frames.

#pragma once

#include <deque>
#include <optional>

namespace battle {

class ProgressHistory {
 public:
  // Each frame, with the length of the way that is left.
  void Add(float remainingDistance, float seconds);
  bool IsStuck() const { return isStuck; }  // it came less than one unit in the last third of a second
  float GetSecondSpeed() const;             // units a second; 0 without a history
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
