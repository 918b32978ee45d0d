// A monster's guard. Blows wear it down. While it holds, the monster takes less damage; once it breaks, the monster is
// stunned. It recovers after the time that monster_break_setting names.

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
  BreakGauge() = default;  // for fighters without a guard
  explicit BreakGauge(const pmaster::Monster& monster);

  bool Holds() const { return points > 0; }
  bool IsBroken() const { return setting && points == 0; }
  int32_t Points() const { return points; }
  float DamageRate() const;  // of blows on HP
  const pmaster::MonsterBreakSetting& Setting() const { return *setting; }

  int32_t Wear(float amount);  // returns the points lost
  // Returns the points restored: all of them when the time is up, 0 before.
  int32_t Recover(float seconds);
  messages::BreakInfo ToInfo() const;

 private:
  const pmaster::MonsterBreakSetting* setting = nullptr;
  int32_t points = 0, maxPoints = 0;
  float brokenFor = 0;
};

}  // namespace world
