// The guard of a monster that can be broken. Blows wear it down; while it holds, the monster takes less damage, and
// once broken it reels until the guard has recovered. The table monster_break_setting has the figures.

#pragma once

#include "realtime/messages/deck_response.h"

namespace pmaster {
class Monster;
class MonsterBreakSetting;
}  // namespace pmaster

namespace world {

namespace messages = realtime::messages;

class BreakGauge {
 public:
  BreakGauge() = default;  // of those who can't be broken
  explicit BreakGauge(const pmaster::Monster& monster);

  bool Holds() const { return points > 0; }
  bool IsBroken() const { return setting && points == 0; }
  int32_t Points() const { return points; }
  float DamageRate() const;  // of blows on HP
  const pmaster::MonsterBreakSetting& Setting() const { return *setting; }

  int32_t Wear(float amount);  // returns how much of it counted
  // Returns the points that come back, all at once.
  int32_t Recover(float seconds);
  messages::BreakInfo ToInfo() const;

 private:
  const pmaster::MonsterBreakSetting* setting = nullptr;
  int32_t points = 0, maxPoints = 0;
  float brokenFor = 0;
};

}  // namespace world
