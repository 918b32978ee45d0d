#include "features/battle/characters/motion/progress_history.h"

#include <cmath>
#include <utility>

#include "engine/log.h"
#include "engine/text/format.h"

namespace battle {

void ProgressHistory::Add(float remainingDistance, float seconds) {
  constexpr float kWindowSeconds = 0.3333f, kLeastDistance = 1;
  constexpr size_t kLeastSteps = 5;
  const auto last = std::exchange(lastRemainingDistance, remainingDistance);
  if (!last) return;

  steps.push_back({std::abs(*last - remainingDistance), seconds});
  const size_t count = steps.size();
  while (Total().seconds > kWindowSeconds && steps.size() > kLeastSteps) steps.pop_front();
  const bool isWindowFull = steps.size() < count;
  isStuck = isWindowFull && Total().distance < kLeastDistance;
}

ProgressHistory::Step ProgressHistory::Total() const {
  Step total;
  for (const Step& step : steps) {
    total.distance += step.distance;
    total.seconds += step.seconds;
  }
  return total;
}

float ProgressHistory::GetSecondSpeed() const {
  const Step total = Total();
  return total.seconds > 0 ? total.distance / total.seconds : 0;
}

void ProgressHistory::LogStuck() const {
  engine::LogWarning(engine::Format(" MoveDefence DefencerCount:{0}  LastRemainingDistance:{1}", steps.size(),
                                    lastRemainingDistance.value_or(0)));
}

}  // namespace battle
