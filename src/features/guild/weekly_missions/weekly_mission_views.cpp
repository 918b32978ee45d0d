#include "features/guild/weekly_missions/weekly_mission_views.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "features/common/header/rules/badge_polling.h"

namespace guild {

void GuildWeeklyMissionView::Created() {
  personalRewardsView->OpenDetailsOnTap();
  guildRewardsView->OpenDetailsOnTap();
}

void GuildWeeklyMissionView::SetMission(const GuildWeeklyMission& mission) {
  const auto& level = mission.CurrentLevel();
  const common::AssignmentCondition& condition = level.assignment->condition;
  if (!mission.definition->icon.empty())
    missionIcon->SetSprite(assets::ResourceContext::Instance().Icon(mission.definition->icon));
  nameText->SetText(level.assignment->name);
  levelText->SetText(app::Term("Guild/WeeklyMissionLevel", level.index, mission.definition->levels.back().index));
  progress->Show(condition, mission.progress);
  percentage->SetText(condition.GetProgressRatio(mission.progress).ToPercentageString());
  personalRewards->SetActive(!level.personalRewards.empty());
  personalRewardsView->SetBonuses(common::ToBonuses(level.personalRewards));
  guildRewards->SetActive(!level.guildRewards.empty());
  guildRewardsView->SetBonuses(common::ToBonuses(level.guildRewards));
  buttonToGainReward->Object().SetActive(!mission.IsRewarded());
  markForRewarded->SetActive(mission.IsRewarded());
}

void GuildWeeklyMissionResetTimeView::Created() {
  subscriptions << common::BadgePolling::Instance().ObserveEverySecond().Subscribe(
      [this](engine::DateTime now) { Show(now); });
}

void GuildWeeklyMissionResetTimeView::SetResetAt(std::optional<engine::DateTime> time) {
  resetAt = time;
  Object().SetActive(resetAt.has_value());
  Show(app::AppDateTime::Now());
}

void GuildWeeklyMissionResetTimeView::Show(engine::DateTime now) {
  if (!resetAt) return;
  const engine::TimeSpan left = std::max(*resetAt - now, engine::TimeSpan());
  remainingTime->SetText(left.Days() > 0 ? app::Term("Guild/ResetsInDays", left.Days(), left.Hours(), left.Minutes())
                                         : app::Term("Guild/ResetsInHours", left.Hours(), left.Minutes()));
}

}  // namespace guild
