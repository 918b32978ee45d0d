// A guild's weekly missions. The bots' progress is in data/world/shared/guild_weekly_missions.txt.

#include "world/handlers/guild/weekly_missions.h"

#include <algorithm>

#include "app/clock/game_day.h"
#include "features/goals/missions/rules/mission_progress.h"
#include "features/guild/weekly_missions/rules/weekly_missions.h"
#include "master/look_up.h"
#include "pmaster/guild.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "world/conditions.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/histories.h"
#include "world/handlers/guild/warehouse.h"
#include "world/notices.h"
#include "world/people.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

using Definitions = guild::GuildWeeklyMissionDefinitionRepositoryByMaster;

engine::TimeSpan SinceMonday(const Request& request) {
  return request.Now() - app::GetLastDayOfWeek(request.Now(), engine::DayOfWeek::Monday, app::ChangeHour);
}
std::string Monday(const Request& request) {
  return request.Date(-static_cast<int64_t>(SinceMonday(request).TotalSeconds()));
}

puser::GuildWeeklyMissionRewardList& RewardsOfThisWeek(Request& request) {
  auto& rewards = request.Private<puser::GuildWeeklyMissionRewardList>();
  auto& list = *rewards.mutable_list();
  const auto isOver = [&](const auto& each) { return !app::IsSameWeekday(each.day_monday(), request.Now()); };
  list.erase(std::remove_if(list.begin(), list.end(), isOver), list.end());
  return rewards;
}

using Mission = guild::GuildWeeklyMissionDefinition;

const auto& KeyOf(const Mission& mission) { return mission.levels.front().assignment->condition.progressKey; }

uint32_t ProgressOfPlayer(Request& request, uint64_t playerId, const Mission& mission) {
  const auto& counters = request.DataOf(playerId).condition_progress().list();
  const auto counter = counters.find(goals::MissionUserService::KeyOf(KeyOf(mission).typeId, KeyOf(mission).groupId));
  return counter == counters.end()
             ? 0
             : goals::CounterValue(counter->second, goals::MissionTermType::Weekly, request.Now());
}

uint32_t ProgressOf(Request& request, uint64_t guildId, const Mission& mission) {
  const auto members = MemberIds(request, guildId);
  uint32_t progress = 0;
  for (const uint64_t id : members) progress += ProgressOfPlayer(request, id, mission);
  const double passed = SinceMonday(request).TotalDays() / 7;
  for (const auto& others : request.Shared<pmisc::ConditionProgressGuildList>().list()) {
    const bool isCounted =
        others.condition_type_id() == KeyOf(mission).typeId && others.condition_group_id() == KeyOf(mission).groupId;
    if (others.guild_id() != guildId || !isCounted) continue;
    if (others.player_id() == 0)  // the bots together, in a whole week
      progress += static_cast<uint32_t>(passed * others.progress());
    else if (std::ranges::count(members, others.player_id()) == 0 &&
             app::IsSameWeekday(others.day_monday(), request.Now()))
      progress += others.progress();
  }
  return progress;
}

// Notes that the guild has reached a level, once a week. False if it was noted already.
bool NoteReached(Request& request, uint64_t guildId, uint32_t missionId) {
  for (const auto& entry : HistoryOf(request, guildId))
    if (entry.weelky_mission_id() == missionId && app::IsSameWeekdate(entry.created_at(), request.Now())) return false;
  AddHistory(request, guildId, proto::GuildHistoryIdentityType::GuildWeeklyMission).set_weelky_mission_id(missionId);
  for (const uint64_t id : OtherMemberIds(request, guildId))
    TellOf(request, proto::PushNotificationGenericType::GuildAchievementComplete, "", id, missionId);
  return true;
}

proto::GuildWeeklyMissionResult Complete(Request& request) {
  const uint64_t guildId = GuildOfPlayer(request).id();
  auto& rewards = RewardsOfThisWeek(request);
  google::protobuf::RepeatedPtrField<proto::RewardInfo> personal, forGuild;
  for (const uint32_t id : request.Numbers("mission_ids")) {
    const auto& row = Existing(master::Find<pmaster::GuildWeeklyMission>(id));
    const auto& mission = Existing(Definitions::Instance().Find(row.group_id()));
    // A level is paid once a week to each player, even if they change guilds, as their progress counts in the new
    // guild.
    const auto isPaid = [=](const auto& each) { return each.mission_id() == id; };
    Require(std::ranges::none_of(rewards.list(), isPaid), "the level is paid already");
    Require(ProgressOf(request, guildId, mission) >= row.type_value(), "the level isn't reached");
    const bool isFirst = NoteReached(request, guildId, id);
    auto& record = *rewards.add_list();
    record.set_guild_id(guildId);
    record.set_mission_id(id);
    record.set_day_monday(Monday(request));
    if (row.reward_group_id_personal() != 0) GrantOrSendGroup(request, row.reward_group_id_personal(), &personal);
    if (isFirst && row.reward_group_id_guild() != 0)
      GrantToGuild(request, row.reward_group_id_guild(), GuildDeed::WeeklyGoal, forGuild);
  }
  auto reply = WeeklyMissions(request);
  *reply.mutable_receive_reward_list_personal() = std::move(personal);
  *reply.mutable_receive_reward_list_guild() = std::move(forGuild);
  return reply;
}

const Routes weeklyMissionRoutes = {{"/mission/guild/weekly/list", WeeklyMissions},
                                    {"/mission/guild/weekly/complete", Complete}};

}  // namespace

void KeepProgress(Request& request, uint64_t playerId) {
  const uint64_t guildId = request.DataOf(playerId).guild_info().guild_id();
  auto& kept = *request.Shared<pmisc::ConditionProgressGuildList>().mutable_list();
  const auto isOutdated = [&](const auto& each) {
    const bool isReplaced = each.player_id() == playerId && each.guild_id() == guildId;
    return each.player_id() != 0 && (isReplaced || !app::IsSameWeekday(each.day_monday(), request.Now()));
  };
  kept.erase(std::remove_if(kept.begin(), kept.end(), isOutdated), kept.end());
  for (const auto& mission : Definitions::Instance().GetAll()) {
    const uint32_t progress = ProgressOfPlayer(request, playerId, mission);
    if (progress == 0) continue;
    auto& record = *kept.Add();
    record.set_player_id(playerId);
    record.set_guild_id(guildId);
    record.set_condition_type_id(KeyOf(mission).typeId);
    record.set_condition_group_id(KeyOf(mission).groupId);
    record.set_progress(progress);
    record.set_day_monday(Monday(request));
  }
}

proto::GuildWeeklyMissionResult WeeklyMissions(Request& request) {
  const uint64_t guildId = GuildOfPlayer(request).id();
  proto::GuildWeeklyMissionResult reply;
  for (const auto& mission : Definitions::Instance().GetAll()) {
    auto& state = *reply.add_list();
    state.set_guild_id(guildId);
    state.set_mission_group_id(mission.id);
    state.set_day_monday(Monday(request));
    state.set_progress(ProgressOf(request, guildId, mission));
  }
  *reply.mutable_reward() = RewardsOfThisWeek(request);
  for (auto& reward : *reply.mutable_reward()->mutable_list()) reward.set_guild_id(guildId);
  return reply;
}

}  // namespace world
