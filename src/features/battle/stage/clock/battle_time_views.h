// Clocks for contents with a time limit.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/text.h"

namespace battle {

// Counts down to 0:00.
class BattleBasicTimeLimitView : public engine::Component {
 public:
  void SetActive(bool value) { Object().SetActive(value); }
  void SetLimitTime(float seconds);
  // Takes the time that has passed, not the time left, so the limit has to be set first.
  void UpdateTimeSeconds(float elapsed);

 private:
  engine::Ref<engine::Text> time{this, "time"};
  // While this is 0, every elapsed time from 0 on shows 0:00.
  float limitTimeSeconds = 0;
};

class BattleTimeElapsedView : public engine::Component {
 public:
  void SetActive(bool value) { Object().SetActive(value); }
  // Cuts off fractions, whereas the countdown rounds up.
  void UpdateTimeSeconds(float elapsed);

 private:
  engine::Ref<engine::Text> time{this, "time"};
};

}  // namespace battle
