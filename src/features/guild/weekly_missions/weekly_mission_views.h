// The view of one weekly mission, and that of the time until the missions are reset.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/common/header/status/count_views.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/guild/weekly_missions/rules/weekly_missions.h"

namespace guild {

class GuildWeeklyMissionView : public engine::Component {
 public:
  void SetMission(const GuildWeeklyMission& mission);
  void ShowCanBeRewarded(bool canBeRewarded) { buttonToGainReward->SetInteractable(canBeRewarded); }
  rx::Observable<rx::Unit> ObserveGainReward() const { return buttonToGainReward->ObserveClick(); }

 private:
  void Created() override;

  engine::Ref<engine::Image> missionIcon{this, "missionIcon"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, levelText{this, "levelText"}, percentage{this, "percentage"};
  engine::Ref<common::AssignmentProgressView> progress{this, "progress"};
  engine::Ref<engine::SceneObject> personalRewards{this, "personalRewards"}, guildRewards{this, "guildRewards"};
  engine::Ref<common::BonusIconListView> personalRewardsView{this, "personalRewardsView"},
      guildRewardsView{this, "guildRewardsView"};
  engine::Ref<engine::Button> buttonToGainReward{this, "buttonToGainReward"};
  engine::Ref<engine::SceneObject> markForRewarded{this, "markForRewarded"};
};

// Hidden without a time.
class GuildWeeklyMissionResetTimeView : public engine::Component {
 public:
  void SetResetAt(std::optional<engine::DateTime> time);

 private:
  void Created() override;
  void Show(engine::DateTime now);

  engine::Ref<engine::Text> remainingTime{this, "remainingTime"};
  std::optional<engine::DateTime> resetAt;
};

}  // namespace guild
