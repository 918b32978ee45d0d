// What the player can do with missions: the checks, the request and the rewards shown afterwards.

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

// Each task ends when its rewards have been shown. Run one at a time.
class MissionActions {
 public:
  explicit MissionActions(std::shared_ptr<Mission> mission) : mission(std::move(mission)) {}

  // Not for Go and OpenList, which are the screen's.
  engine::Task<> Execute(MissionCommand command);
  engine::Task<> ReceiveAll(MissionList missions);  // those that are complete; daily or event missions
  // The rewards for points that have been reached.
  engine::Task<> ReceiveRewards(std::vector<MissionRewardData> rewards);

  // The lists have to be shown anew.
  rx::Observable<rx::Unit> ObserveChanged() const { return changed; }

 private:
  engine::Task<> ReceiveDaily(MissionList batch);
  engine::Task<> ReceiveEvent(MissionList batch);
  engine::Task<> ReceiveAndShow(net::Call<proto::MissionResult> call, common::Bonuses extra = {},
                                std::string voice = {});
  engine::Task<> Watch(MissionPtr offer);
  engine::Task<> Refuse(std::string reason);

  // In guild_mission_actions.cpp.
  engine::Task<> ExecuteForGuild(MissionCommand command);
  engine::Task<> ExecutePersonal(MissionCommand command);
  engine::Task<> ExecuteShared(MissionCommand command);

  // Reports the change and shows what was received, with the job's experience if that has grown since `before`.
  engine::Task<> Present(common::Bonuses bonuses, proto::BattleClearParam before, std::string voice = {});

  std::shared_ptr<Mission> mission;
  rx::Subject<rx::Unit> changed;
  rx::SerialDisposable delayedVoice;
};

}  // namespace goals
