#include "features/guild/weekly_missions/weekly_missions_window.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "net/api/mission_api.h"
#include "proto/guild_contents.pb.h"

namespace guild {

using engine::Task;

Task<> GuildWeeklyMissionsWindow::StartAsync(scene::Scene&) {
  co_await Load(net::RequestOption::Std);
  ConnectButtons();
  subscriptions << FollowOwnGuild([this] { return Load(net::RequestOption::InBackground); });
}

Task<> GuildWeeklyMissionsWindow::Load(net::RequestOption option) {
  const auto reply = co_await net::MissionApi::GuildWeeklyMissionList().With(option);
  missions = {};  // a new week has other missions
  missions.Update(*reply, GuildUtils::OwnGuildId());
  ShowMissions();
}

void GuildWeeklyMissionsWindow::ConnectButtons() {
  for (size_t i = 0; i < kShown; ++i)
    subscriptions << missionList[i]->ObserveGainReward().Subscribe([this, i](auto) { gainRequests.OnNext(i); });
  subscriptions << buttonGetAllRewardMission->ObserveClick().Subscribe([this](auto) { gainRequests.OnNext({}); });
  RunOn(rx::Observable<std::optional<size_t>>(gainRequests),
        [this](const std::optional<size_t>& index) { return GainRewards(index); });
  // The buttons change when the week ends.
  subscriptions << common::BadgePolling::Instance().ObserveEverySecond().Subscribe(
      [this](engine::DateTime now) { ShowButtons(now); });
}

void GuildWeeklyMissionsWindow::ShowMissions() {
  const auto& all = missions.All();
  emptyMessage->SetActive(all.empty());
  for (size_t i = 0; i < kShown; ++i) {
    missionList[i]->Object().SetActive(i < all.size());
    if (i < all.size()) missionList[i]->SetMission(all[i]);
  }
  resetTimeView->SetResetAt(missions.ResetAt());
  ShowButtons(app::AppDateTime::Now());
}

void GuildWeeklyMissionsWindow::ShowButtons(engine::DateTime now) {
  bool isAny = false;
  for (size_t i = 0; i < std::min(kShown, missions.All().size()); ++i) {
    const bool canBeRewarded = missions.All()[i].CanBeRewarded(now);
    missionList[i]->ShowCanBeRewarded(canBeRewarded);
    isAny |= canBeRewarded;
  }
  buttonGetAllRewardMission->SetInteractable(isAny);
}

Task<> GuildWeeklyMissionsWindow::GainRewards(std::optional<size_t> only) {
  std::vector<uint32_t> levels;
  auto delivery = master::RewardDeliveryType::None;
  for (size_t i = 0; i < std::min(kShown, missions.All().size()); ++i) {
    if (only && only != i) continue;
    const GuildWeeklyMission& mission = missions.All()[i];
    const auto ids = mission.LevelsToReward(app::AppDateTime::Now(), /*isGetAll=*/!only);
    if (ids.empty()) continue;
    levels.insert(levels.end(), ids.begin(), ids.end());
    const auto& rewards = mission.CurrentLevel().personalRewards;
    delivery = rewards.empty() ? master::RewardDeliveryType::None : rewards.front().DeliveryType();
  }
  if (levels.empty()) co_return;

  const auto result = co_await net::MissionApi::GuildWeeklyMissionComplete(levels);
  missions.Update(*result, GuildUtils::OwnGuildId());
  ShowMissions();
  auto bonuses = common::BonusFactory::CreateBonusListSummaryByRewardInfoList(result->receive_reward_list_personal());
  if (bonuses.empty()) co_return;
  co_await common::ItemGet::Open(std::move(bonuses),
                                 {.title = app::Term("PersonalReward"), .rewardDeliveryType = delivery});
}

}  // namespace guild
