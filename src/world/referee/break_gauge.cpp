#include "world/referee/break_gauge.h"

#include <algorithm>

#include "master/look_up.h"
#include "pmaster/monster.pb.h"

namespace world {

BreakGauge::BreakGauge(const pmaster::Monster& monster) {
  if (monster.monster_break_id() == 0) return;
  setting = &*master::FirstWith<&pmaster::MonsterBreakSetting::id>(monster.monster_break_id());
  points = maxPoints = static_cast<int32_t>(monster.bp());
}

float BreakGauge::DamageRate() const { return Holds() ? 1 - setting->hp_damage_reduction_rate() : 1; }

int32_t BreakGauge::Wear(float amount) {
  if (!Holds()) return 0;
  const auto cap = static_cast<int32_t>(setting->break_damage_cap());
  const int32_t worn = std::min({static_cast<int32_t>(amount), points, cap > 0 ? cap : points});
  points -= worn;
  return worn;
}

int32_t BreakGauge::Recover(float seconds) {
  if (!IsBroken()) return 0;
  brokenFor += seconds;
  if (brokenFor < setting->break_gauge_recovery_time()) return 0;
  brokenFor = 0;
  return points = maxPoints;
}

messages::BreakInfo BreakGauge::ToInfo() const {
  if (!setting) return {};
  return {points, maxPoints, setting->break_gauge_recovery_time(), brokenFor};
}

}  // namespace world
