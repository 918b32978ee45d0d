/*
 * Turns clicks on the seven day buttons into a stream of weekdays, and marks the current dungeon
 * day and the selected day on them. A button's index serves as its DayOfWeek value throughout, so
 * the list must keep the enum's order. A click only reports the day; the highlight moves when the
 * owner calls SetSelected.
 */
#include "features/dungeons/modes/dungeon_week_monster_area_select_view.h"

#include "app/clock/app_date_time.h"
#include "features/dungeons/stages/rules/time/dungeon_clock.h"

namespace dungeons {

void DungeonWeekMonsterAreaSelectView::Created() {
  for (size_t i = 0; i < days.size(); ++i)
    subscriptions << days[i]->ObserveClick().Subscribe([this, i](auto) { tapped.OnNext(engine::DayOfWeek(i)); });
  // Today is worked out again at each value of the clock, so the mark moves when the dungeon day
  // changes under an open screen.
  subscriptions << DungeonClock::ClockObservable().Subscribe([this](auto) {
    const auto today = DungeonDate(app::AppDateTime::Now()).DayOfWeek();
    for (size_t i = 0; i < days.size(); ++i) days[i]->SetToday(engine::DayOfWeek(i) == today);
  });
}

void DungeonWeekMonsterAreaSelectView::SetSelected(engine::DayOfWeek day) {
  for (size_t i = 0; i < days.size(); ++i) days[i]->SetSelected(engine::DayOfWeek(i) == day);
}

void DungeonWeekMonsterAreaSelectView::SetAvailable(engine::DayOfWeek day, bool isAvailable) {
  days[static_cast<size_t>(day)]->SetInteractable(isAvailable);
}

}  // namespace dungeons
