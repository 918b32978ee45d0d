/*
 * Turns rows of daily hours into entries for a list, each with a timer that knows only its own
 * row.
 */
#include "features/dungeons/stages/rules/time/dungeon_playable_time.h"

#include "app/clock/app_date_time.h"
#include "pmaster/area.pb.h"

namespace dungeons {

DungeonPlayableTime::DungeonPlayableTime(const pmaster::PlayableTime& row)
    : timer(master::List<pmaster::PlayableTime>{&row}),
      playableTermText(app::AppDateTime::ParseTimeTextWithoutSeconds(row.start_time()) + " ~ " +
                       app::AppDateTime::ParseTimeTextWithoutSeconds(row.end_time())),
      isWholeDay(row.start_time() == row.end_time()) {}

DungeonPlayableTimeList MakePlayableTimeList(master::Rows<pmaster::PlayableTime> rows) {
  DungeonPlayableTimeList list;
  for (const auto* row : rows) list.emplace_back(*row);
  return list;
}

}  // namespace dungeons
