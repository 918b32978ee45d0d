// Performs the actions on missions: checks the conditions, sends the request and shows the rewards.

#pragma once

#include "features/goals/missions/list/mission_list_node_view.h"
#include "features/goals/missions/requests/mission.h"

namespace net {
template <class T>
class Call;
}
namespace proto {
class BattleClearParam;
class MissionResult;
}  // namespace proto

namespace goals {

// Each task is done when its rewards have been shown. Only one may run at a time.
class MissionActions {
 public:
  explicit MissionActions(std::shared_ptr<Mission> mission) : mission(std::move(mission)) {}

  // The commands Go and OpenList are handled by the screen instead.
  engine::Task<> Execute(MissionCommand command);
  engine::Task<> ReceiveAll(MissionList missions);  // ignores incomplete missions; only for daily and event missions
  // Receives the rewards for which the player has enough points.
  engine::Task<> ReceiveRewards(std::vector<MissionRewardData> rewards);

  // Emits if the mission lists must be updated.
  rx::Observable<rx::Unit> ObserveChanged() const { return changed; }

 private:
  engine::Task<> ReceiveDaily(MissionList batch);
  engine::Task<> ReceiveEvent(MissionList batch);
  engine::Task<> ReceiveAndShow(net::Call<proto::MissionResult> call, common::Bonuses extra = {},
                                std::string voice = {});
  engine::Task<> Watch(MissionPtr offer);
  engine::Task<> Refuse(std::string reason);

  // These functions are in guild_mission_actions.cpp.
  engine::Task<> ExecuteForGuild(MissionCommand command);
  engine::Task<> ExecutePersonal(MissionCommand command);
  engine::Task<> ExecuteShared(MissionCommand command);

  // Emits the change and shows the rewards, with the job's experience if it has grown since `before`.
  engine::Task<> Present(common::Bonuses bonuses, proto::BattleClearParam before, std::string voice = {});

  std::shared_ptr<Mission> mission;
  rx::Subject<rx::Unit> changed;
  rx::SerialDisposable delayedVoice;
};

}  // namespace goals
