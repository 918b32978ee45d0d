#include "features/dungeons/stages/time/dungeon_timer_view.h"

#include "app/text/localized_format_string.h"

namespace dungeons {

void DungeonTimerView::SetDungeonTimer(DungeonTimer value, bool isLockByDungeonTimer) {
  timer = std::move(value);
  isLocking = isLockByDungeonTimer;
  ticks = DungeonClock::ClockObservable().Subscribe([this](auto) { Refresh(); });
}

std::unique_ptr<DungeonRemainTime> DungeonTimerView::CreateRemainTime(engine::TimeSpan span) const {
  return std::make_unique<DungeonRemainTime>(span);
}

void DungeonTimerView::Refresh() {
  const auto span = timer.RemainTime();
  const bool isOpen = timer.IsInTime();
  Object().SetActive(span > engine::TimeSpan() && (isLocking || isOpen));
  endTimerImage->SetActive(isOpen);
  nextStartTimerImage->SetActive(!isOpen);

  const auto left = CreateRemainTime(span);
  timeText->SetText(left->IsOverDay() ? left->GetOverDayRemainTimeString(timer.NearestRemainDate())
                                      : left->GetFormatTimeString());
  if (left->IsShowUntilText())
    remainText->SetText(isOpen ? app::Term("Dungeon/RemainTimeOverDayUntil")
                               : app::Term("Dungeon/RemainTimeOverDayFrom"));
  else if (isLocking)
    remainText->SetText(isOpen ? left->CloseLimitText() : left->ToOpenText());
  else
    remainText->SetText(left->RemainText());
  remainTime = span;
}

}  // namespace dungeons
