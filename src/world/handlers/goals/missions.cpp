// Daily, event, important and advertising missions. Events here are open to players without a guild.

#include "world/handlers/goals/missions.h"

#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/queries/missions.h"
#include "pmaster/advertising.pb.h"
#include "pmaster/event.pb.h"
#include "pmaster/mission.pb.h"
#include "proto/reward.pb.h"
#include "world/advertisements.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/mission_checks.h"
#include "world/routes.h"

namespace world {
namespace {

using goals::MissionTermType;
using master::FirstWith;
using master::MissionMaster;

template <class Table>
bool IsMissionReceived(const Table& table, uint32_t id) {
  return table.list().contains(id) && table.list().at(id).complete() == 1;
}

// Creates the record for a mission that begins now.
template <class Row, class Table>
void BeginMission(Request& request, const Row& mission, Table& table) {
  auto& record = (*table.mutable_list())[mission.id()];
  record.Clear();
  record.set_mission_id(mission.id());
  if (mission.inherit_progress() == 0)
    record.set_start_progress(CounterOf(request, mission.condition_category_id()).progress());
}

// ---- daily

void GrantBoosted(Request& request, uint32_t rewardGroupId, proto::BoostSourceMain::Enum source,
                  proto::MissionResult& reply) {
  for (auto& reward : DrawRewards(request, rewardGroupId)) {
    reward.set_quantity(Boosted(request, source, reward.quantity()));
    GrantOrSendPresent(request, reward);
    *reply.add_receive_reward_list() = reward;
  }
}

bool IsDailyReceived(Request& request, uint32_t id) {
  const auto& table = request.Data().daily_mission();
  return IsMissionReceived(table, id) && app::IsSameAppday(table.list().at(id).day(), request.Now());
}

proto::MissionResult CompleteDaily(Request& request) {
  proto::MissionResult reply;
  for (const uint32_t id : request.Numbers("mission_ids")) {
    const auto& mission = Existing(FirstWith<&pmaster::DailyMission::id>(id));
    if (IsDailyReceived(request, id)) Refuse(net::ApiErrorCode::MissionDuplicateError);
    RequireReached(request, mission, MissionTermType::Day);
    auto& record = (*request.Data().mutable_daily_mission()->mutable_list())[id];
    record.set_mission_id(id);
    record.set_complete(1);
    record.set_day(Today(request));
    GrantBoosted(request, mission.reward_group_id(), proto::BoostSourceMain::DailyMissionReward, reply);
    CountCondition(request, proto::ConditionTypeID::DailyMission);
  }
  return reply;
}

proto::MissionResult ReceiveDailyReward(Request& request) {
  const auto& reward = Existing(FirstWith<&pmaster::DailyMissionReward::id>(request.Number("mission_reward_id")));
  uint32_t points = 0;
  for (const auto* mission : MissionMaster::FindAllDailyMission()) {
    if (IsDailyReceived(request, mission->id())) points += mission->point();
  }
  auto& record = (*request.Data().mutable_daily_mission_reward()->mutable_list())[reward.id()];
  Require(points >= reward.point() && !app::IsSameAppday(record.day(), request.Now()), "the reward isn't due");
  record.set_daily_mission_reward_id(reward.id());
  record.set_day(Today(request));

  proto::MissionResult reply;
  GrantBoosted(request, reward.reward_group_id(), proto::BoostSourceMain::DailyMissionCompleteReward, reply);
  return reply;
}

// ---- events

// Returns the counter's value when the mission began.
uint32_t StartOf(const proto::StoredEventMission& table, uint32_t id) {
  const auto record = table.list().find(id);
  return record == table.list().end() ? 0 : record->second.start_progress();
}

const pmaster::EventMissionGroup& OpenEventGroup(const Request& request, uint32_t id) {
  const auto& group = Existing(master::Find<pmaster::EventMissionGroup>(id));
  Require(app::AppDateTime::IsInRange(request.Now(), group.open_date(), group.close_date()), "the event isn't open");
  return group;
}

// Marks a mission as received and begins the next step of its chain.
void MarkCollected(Request& request, const pmaster::EventMission& mission) {
  auto& table = *request.Data().mutable_event_mission();
  auto& record = (*table.mutable_list())[mission.id()];
  record.set_mission_id(mission.id());
  record.set_complete(1);
  record.set_day(Today(request));
  if (const auto next = FirstWith<&pmaster::EventMission::preview_mission_id>(mission.id()))
    BeginMission(request, *next, table);
}

void CompleteEvent(Request& request) {
  const auto& table = request.Data().event_mission();
  for (const uint32_t id : request.Numbers("mission_ids")) {
    const auto& mission = Existing(FirstWith<&pmaster::EventMission::id>(id));
    const auto& group = OpenEventGroup(request, mission.event_mission_group_id());
    if (IsMissionReceived(table, id)) Refuse(net::ApiErrorCode::MissionDuplicateError);
    Require(mission.preview_mission_id() == 0 || IsMissionReceived(table, mission.preview_mission_id()),
            "the step before isn't complete");
    RequireReached(request, mission, MissionTermType::Default, StartOf(table, id),
                   goals::ProgressParameter::Of(mission, group));
    GrantOrSendGroup(request, mission.reward_group_id());
    MarkCollected(request, mission);
  }
}

uint32_t EventPoints(Request& request, uint32_t groupId) {
  uint32_t points = 0;
  for (const auto* mission : MissionMaster::FindAllEventMissionByEventMissionGroupId(groupId))
    if (IsMissionReceived(request.Data().event_mission(), mission->id())) points += mission->point();
  return points;
}

void ReceiveEventReward(Request& request) {
  const auto& reward = Existing(MissionMaster::FindEventMissionRewardById(request.Number("mission_reward_id")));
  const auto& group = OpenEventGroup(request, reward.event_mission_group_id());
  auto& received = *request.Data().mutable_event_mission_reward()->mutable_list();
  Require(EventPoints(request, group.id()) >= reward.point() && !received.contains(reward.id()),
          "the reward isn't due");
  received[reward.id()].set_event_mission_reward_id(reward.id());
  GrantOrSendGroup(request, reward.reward_group_id());
}

// Sends rewards that the player earned in the last event but didn't receive, as presents.
void SendReachedRewards(Request& request, uint32_t groupId) {
  const auto send = [&request](uint32_t rewardGroupId) {
    for (const auto& reward : DrawRewards(request, rewardGroupId)) SendPresent(request, reward, "From the last event");
  };
  const auto& table = request.Data().event_mission();
  for (const auto* mission : MissionMaster::FindAllEventMissionByEventMissionGroupId(groupId)) {
    const uint32_t before = mission->preview_mission_id();
    if (IsMissionReceived(table, mission->id()) || (before != 0 && !IsMissionReceived(table, before))) continue;
    // The group's dates are those of the next event already, so progress of any date counts.
    const goals::ProgressParameter parameter{.isDailyReset = mission->daily_reset() != 0, .isInherit = true};
    if (!IsReached(request, *mission, MissionTermType::Default, StartOf(table, mission->id()), parameter)) continue;
    send(mission->reward_group_id());
    MarkCollected(request, *mission);
  }
  const uint32_t points = EventPoints(request, groupId);
  for (const auto* reward : master::AllWith<&pmaster::EventMissionReward::event_mission_group_id>(groupId)) {
    if (points >= reward->point() && !request.Data().event_mission_reward().list().contains(reward->id()))
      send(reward->reward_group_id());
  }
}

// ---- important

puser::ImportantMissionGroup& GroupInProgress(Request& request, uint32_t id) {
  auto& group = Owned(*request.Data().mutable_important_mission_group(), id);
  Require(group.complete() == 0, "the group is complete");
  return group;
}

proto::MissionResult CompleteImportant(Request& request) {
  const auto& mission = Existing(FirstWith<&pmaster::ImportantMission::id>(request.Number("mission_id")));
  GroupInProgress(request, mission.important_mission_group_id());
  auto& record = (*request.Data().mutable_important_mission()->mutable_list())[mission.id()];
  if (record.complete() != 0) Refuse(net::ApiErrorCode::MissionDuplicateError);
  RequireReached(request, mission, MissionTermType::Default, record.start_progress());
  record.set_mission_id(mission.id());
  record.set_complete(1);

  proto::MissionResult reply;
  GrantOrSendGroup(request, mission.reward_group_id(), reply.mutable_receive_reward_list());
  if (mission.exp() != 0)
    *reply.add_receive_reward_list() = Grant(request, proto::RewardItemCategory::JobExp, mission.exp());
  return reply;
}

void BeginImportantGroup(Request& request, uint32_t id) {
  (*request.Data().mutable_important_mission_group()->mutable_list())[id].set_group_id(id);
  for (const auto* mission : MissionMaster::FindAllImportantMissionByGroupId(id))
    BeginMission(request, *mission, *request.Data().mutable_important_mission());
}

void ReceiveImportantReward(Request& request) {
  const auto& group = Existing(FirstWith<&pmaster::ImportantMissionGroup::id>(request.Number("mission_group_id")));
  auto& missions = *request.Data().mutable_important_mission();
  for (const auto* mission : MissionMaster::FindAllImportantMissionByGroupId(group.id()))
    Require(IsMissionReceived(missions, mission->id()), "a mission of the group isn't complete");
  GroupInProgress(request, group.id()).set_complete(1);
  GrantOrSendGroup(request, group.reward_group_id());

  BeginNextImportantMissions(request);
}

// ---- advertising

proto::MissionResult CompleteAdvertising(Request& request) {
  const auto& mission =
      Existing(FirstWith<&pmaster::AdvertisingMission::advertising_id>(request.Number("advertising_id")));
  CountAdvertisementView(request, mission.advertising_id());
  proto::MissionResult reply;
  GrantOrSendGroup(request, mission.reward_group_id(), reply.mutable_receive_reward_list());
  return reply;
}

const Routes missionRoutes = {
    {"/mission/daily/complete", CompleteDaily},
    {"/mission/daily/reward", ReceiveDailyReward},
    {"/mission/event/complete", CompleteEvent},
    {"/mission/event/reward", ReceiveEventReward},
    {"/mission/important/complete", CompleteImportant},
    {"/mission/important/reward", ReceiveImportantReward},
    {"/mission/advertising/complete", CompleteAdvertising},
};

}  // namespace

void BeginNextImportantMissions(Request& request) {
  for (const auto* group : master::MasterRepository::Get<pmaster::ImportantMissionGroup>()) {
    const auto& begun = request.Data().important_mission_group().list();
    const auto record = begun.find(group->id());
    const auto next = FirstWith<&pmaster::ImportantMissionGroup::id>(group->next_important_mission_group_id());
    if (!next || record == begun.end() || record->second.complete() == 0 || begun.contains(next->id())) continue;
    // A later release may have added a group that the player is already past.
    if (!begun.contains(next->next_important_mission_group_id())) BeginImportantGroup(request, next->id());
  }
}

void BeginEventMissions(Request& request, uint32_t groupId) {
  SendReachedRewards(request, groupId);
  auto& table = *request.Data().mutable_event_mission();
  for (const auto* mission : MissionMaster::FindAllEventMissionByEventMissionGroupId(groupId))
    BeginMission(request, *mission, table);
  for (const auto* reward : master::AllWith<&pmaster::EventMissionReward::event_mission_group_id>(groupId))
    request.Data().mutable_event_mission_reward()->mutable_list()->erase(reward->id());
}

}  // namespace world
