#include "features/dungeons/stages/time/dungeon_fever_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "features/dungeons/stages/rules/time/dungeon_remain_time.h"

namespace dungeons {

void DungeonFeverView::SetDungeonFever(DungeonFever fever) {
  rateText->Object().SetActive(fever.IsShowBonusRate());
  rateText->SetText(app::Term("Dungeon/FeverDodoRate", fever.times));
  ticks = DungeonClock::ClockObservable().Subscribe([this, timer = std::move(fever.timer)](auto) {
    const bool lastsAllDay = timer.PlayableDateTimeList().empty();
    const auto left = timer.RemainTime();
    timeText->SetText(lastsAllDay ? "" : DungeonRemainTime(left).GetFormatTimeString());
    inFever = lastsAllDay || (timer.IsInTime() && left > engine::TimeSpan());
    Object().SetActive(inFever.Value());
  });
}

}  // namespace dungeons
