/*
 * Reads the player's arena record as it counts at a given moment, and reports it again when that
 * changes. Now and Observe share the constructor, which takes over daily and weekly values only if
 * their timestamps fall in the current period.
 */
#include "features/dungeons/arena/rules/dungeon_arena_user_data.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "engine/rx/operators.h"
#include "features/dungeons/stages/rules/time/dungeon_clock.h"
#include "proto/stored_data.pb.h"

namespace dungeons {

DungeonArenaUserData::DungeonArenaUserData(const puser::Arena& record, engine::DateTime now)
    : totalArenaPoint(record.total_point()), maxConsecutiveWin(record.max_consecutive_win()) {
  // Points acquired yesterday stay in the record, but they fail this test and the field keeps its
  // initial value.
  if (app::IsSameAppdate(record.daily_acquired_at(), now)) dailyArenaPoint = record.daily_point();
  if (app::IsSameWeekdate(record.weekly_acquired_at(), now)) weeklyArenaPoint = record.weekly_point();
  if (app::IsSameAppdate(record.daily_reward_received_at(), now))
    dailyReward = {true, record.daily_reward_received_point()};
}

DungeonArenaUserData DungeonArenaUserData::Now() {
  const auto record = app::StoredContext::Instance().Get<puser::Arena>();
  return record ? DungeonArenaUserData(*record, app::AppDateTime::Now()) : DungeonArenaUserData();
}

rx::Observable<DungeonArenaUserData> DungeonArenaUserData::Observe() {
  const auto changes = app::StoredContext::Instance().ObserveStoredDataDelta().Where(
      [](const auto& delta) { return delta->has_arena(); });
  // The clock is needed because a new day changes the result without any change of the stored
  // data. Ticks that leave the result equal are dropped at the end.
  return DungeonClock::ClockObservable()
      .Merge(changes.AsUnit())
      .Select([](rx::Unit) { return Now(); })
      .DistinctUntilChanged();
}

}  // namespace dungeons
