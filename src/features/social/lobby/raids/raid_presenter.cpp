#include "features/social/lobby/raids/raid_presenter.h"

#include "features/dungeons/stages/rules/time/dungeon_clock.h"
#include "ui/texts/time_utils.h"

namespace social {

void RaidPresenter::Hide() {
  remainTimer.Clear();
  views.info.Object().SetActive(false);
  views.ranking.Prepare();
  views.info.SetRemainTime("", "");
  views.info.SetJoinNumber(std::nullopt);
  views.info.SetProgress({});
  EnableRescue(false);
  EnableRescueBalloon(false);
}

void RaidPresenter::ShowStats() {
  views.info.Object().SetActive(true);
  views.ranking.Prepare();
}

void RaidPresenter::StartRemainTimer(const std::string& label, dungeons::DungeonTimer timer) {
  const auto show = [this, label, timer = std::move(timer)](auto) {
    const auto left = timer.IsInTime() ? timer.RemainTime() : engine::TimeSpan();  // none if the dungeon is always open
    views.info.SetRemainTime(label, left > engine::TimeSpan() ? ui::TimeUtils::RemainingTimeToText(left) : "");
  };
  remainTimer = dungeons::DungeonClock::ClockObservable().Subscribe(show);
}

}  // namespace social
