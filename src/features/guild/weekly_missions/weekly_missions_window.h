// The content of the scene "guild_achievements": the guild's weekly missions.

#pragma once

#include "features/guild/weekly_missions/weekly_mission_views.h"
#include "net/request_option.h"

namespace scene {
class Scene;
}

namespace guild {

class GuildWeeklyMissionsWindow : public engine::Component {
 public:
  engine::Task<> StartAsync(scene::Scene&);

 private:
  // A guild has three missions a week.
  static constexpr size_t kShown = 3;

  engine::Task<> Load(net::RequestOption option);
  void ConnectButtons();
  void ShowMissions();
  void ShowButtons(engine::DateTime now);
  // Receives the rewards of one mission's current level, or of all reached levels of all missions.
  engine::Task<> GainRewards(std::optional<size_t> only);

  engine::RefList<GuildWeeklyMissionView> missionList{this, "missionList", kShown};
  engine::Ref<engine::SceneObject> emptyMessage{this, "emptyMessage"};
  engine::Ref<GuildWeeklyMissionResetTimeView> resetTimeView{this, "resetTimeView"};
  engine::Ref<engine::Button> buttonGetAllRewardMission{this, "buttonGetAllRewardMission"};
  GuildWeeklyMissions missions;
  rx::Subject<std::optional<size_t>> gainRequests;
};

}  // namespace guild
