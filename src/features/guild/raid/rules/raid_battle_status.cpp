/*
 * Derives a raid's remaining time and effective state from its stored end time and the present
 * time. Both streams join the stored raid with the dungeon clock, so a raid can run out without a
 * new Update(), and repeated results are dropped.
 */
#include "features/guild/raid/rules/raid_battle_status.h"

#include "app/clock/app_date_time.h"
#include "engine/rx/operators.h"
#include "features/dungeons/stages/rules/time/dungeon_clock.h"

namespace guild {

engine::TimeSpan RaidBattle::TimeRemaining() const {
  const int64_t ticks = (endDateTime - app::AppDateTime::Now()).Ticks();
  if (state == RaidBattleState::Unavailable || ticks <= 0) return {};
  // Cuts the fraction of a second: 12.7 s gives 12 s, so clock ticks within one second yield equal
  // values. With 0.4 s left the result is zero, and CurrentState() already gives Unavailable.
  return engine::TimeSpan(ticks - ticks % engine::TimeSpan::TicksPerSecond);
}

RaidBattleState RaidBattle::CurrentState() const {
  return TimeRemaining() > engine::TimeSpan() ? state : RaidBattleState::Unavailable;
}

bool RaidBattleStatus::Update(const RaidBattle& value) {
  if (raid.Value() == value) return false;
  raid = value;
  return true;
}

rx::Observable<RaidBattleState> RaidBattleStatus::ObserveState() const {
  return raid.Observe()
      .CombineLatest(dungeons::DungeonClock::ClockObservable())
      .Select([](const auto& latest) { return latest.first.CurrentState(); })
      .DistinctUntilChanged();
}

rx::Observable<engine::TimeSpan> RaidBattleStatus::ObserveTimeRemaining() const {
  return raid.Observe()
      .CombineLatest(dungeons::DungeonClock::ClockObservable())
      .Select([](const auto& latest) { return latest.first.TimeRemaining(); })
      .DistinctUntilChanged();
}

}  // namespace guild
