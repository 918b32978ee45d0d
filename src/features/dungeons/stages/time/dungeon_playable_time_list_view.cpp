#include "features/dungeons/stages/time/dungeon_playable_time_list_view.h"

#include "engine/ui/theme.h"

namespace dungeons {

void DungeonPlayableTimeListView::SetDungeonPlayableTimeList(DungeonPlayableTimeList list) {
  // An area that is open all day lists no hours.
  std::erase_if(list, [](const DungeonPlayableTime& hours) { return hours.isWholeDay; });
  Object().SetActive(!list.empty());
  ticks = DungeonClock::ClockObservable().Subscribe([this, list = std::move(list)](auto) {
    texts->ForEach(list, [](engine::Text& text, const DungeonPlayableTime& hours) {
      text.SetText(hours.playableTermText);
      text.SetColor(engine::ThemeColor(hours.timer.IsInTime() ? "warning" : "muted"));
    });
  });
}

}  // namespace dungeons
