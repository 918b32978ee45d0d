// The missions of a guild. Each of them is accepted by one member, and gives the guild experience.

#include "world/handlers/goals/guild_missions.h"

#include "features/goals/missions/rules/guild_mission_data.h"
#include "master/look_up.h"
#include "pmaster/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/guild/donations.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/warehouse.h"
#include "world/mission_checks.h"
#include "world/routes.h"

namespace world {
namespace {

using goals::MissionTermType;
using net::ApiErrorCode;

const proto::GuildInfo& OwnGuild(Request& request) {
  const auto& guild = request.Data().guild_info();
  if (guild.guild_id() == 0) Refuse(ApiErrorCode::GuildRequiredError);
  return guild;
}

template <class List, class Test>
void EraseRecords(List& records, Test test) {
  auto& list = *records.mutable_list();
  list.erase(std::remove_if(list.begin(), list.end(), test), list.end());
}

// Returns the records of one guild.
template <class List>
List OfGuild(const List& records, uint64_t guildId) {
  List own;
  for (const auto& each : records.list())
    if (each.guild_id() == guildId) *own.add_list() = each;
  return own;
}

template <class List>
auto* FindMissionRecord(Request& request, List& records, uint32_t missionId) {
  const uint64_t guildId = OwnGuild(request).guild_id();
  const auto found = std::ranges::find_if(*records.mutable_list(), [=](const auto& each) {
    return each.guild_id() == guildId && each.mission_id() == missionId;
  });
  return found == records.mutable_list()->end() ? nullptr : &*found;
}

// Returns the player's record of the requested mission. Refuses the request if it is complete or belongs to another
// member.
template <class List>
auto& HeldRecord(Request& request, List& records) {
  auto* const record = FindMissionRecord(request, records, request.Number("mission_id"));
  if (!record || record->player_id() != request.PlayerId() || record->complete() != 0)
    Refuse(ApiErrorCode::MissionDuplicateError);
  return *record;
}

template <class List, class Row>
auto& TakeMission(Request& request, List& records, const Row& mission, MissionTermType term) {
  if (FindMissionRecord(request, records, mission.id())) Refuse(ApiErrorCode::MissionDuplicateError);
  auto& record = *records.add_list();
  record.set_guild_id(OwnGuild(request).guild_id());
  record.set_mission_id(mission.id());
  record.set_player_id(request.PlayerId());
  record.set_start_progress(
      goals::CounterValue(CounterOf(request, mission.condition_category_id()), term, request.Now()));
  return record;
}

template <class List>
void GiveUpMission(Request& request, List& records) {
  const auto& held = HeldRecord(request, records);
  EraseRecords(records, [guildId = held.guild_id(), id = held.mission_id()](const auto& each) {
    return each.guild_id() == guildId && each.mission_id() == id;
  });
}

// ---- personal

pmisc::GuildPersonalMissionList& TodaysRecords(Request& request) {
  OwnGuild(request);
  auto& records = request.Shared<pmisc::GuildPersonalMissionList>();
  EraseRecords(records, [&](const auto& each) { return !app::IsSameAppday(each.day(), request.Now()); });
  return records;
}

const pmaster::GuildPersonalMission& RequestedPersonal(const Request& request) {
  return Existing(master::FirstWith<&pmaster::GuildPersonalMission::id>(request.Number("mission_id")));
}

proto::GuildPersonalMissionResult ListPersonal(Request& request) {
  proto::GuildPersonalMissionResult reply;
  *reply.mutable_list() = PersonalMissionsOf(request);
  return reply;
}

proto::GuildPersonalMissionResult AcceptPersonal(Request& request) {
  const auto accepted = PersonalMissionsOf(request);
  if (std::ranges::count(accepted.list(), request.PlayerId(), &pmisc::GuildPersonalMission::player_id) > 0)
    Refuse(ApiErrorCode::MissionDuplicateError);
  TakeMission(request, TodaysRecords(request), RequestedPersonal(request), MissionTermType::Day)
      .set_day(Today(request));
  return ListPersonal(request);
}

proto::GuildPersonalMissionResult CancelPersonal(Request& request) {
  GiveUpMission(request, TodaysRecords(request));
  return ListPersonal(request);
}

proto::GuildPersonalMissionResult CompletePersonal(Request& request) {
  const auto& mission = RequestedPersonal(request);
  auto& record = HeldRecord(request, TodaysRecords(request));
  if (request.Flag("is_skip")) {
    TakeItem(request, mission.skip_item_id(), mission.skip_quantity());
  } else {
    RequireReached(request, mission, MissionTermType::Day, record.start_progress());
  }
  record.set_complete(1);
  GrowGuild(request, GuildOfPlayer(request), mission.guild_exp());
  auto reply = ListPersonal(request);
  GrantOrSendGroup(request, mission.reward_group_id(), reply.mutable_receive_reward_list());
  return reply;
}

// ---- shared

template <class List>
List& ThisWeeks(Request& request) {
  OwnGuild(request);
  auto& records = request.Shared<List>();
  EraseRecords(records, [&](const auto& each) { return !app::IsSameWeekday(each.day_monday(), request.Now()); });
  return records;
}

const pmaster::GuildSharedMission& RequestedShared(const Request& request) {
  return Existing(master::FirstWith<&pmaster::GuildSharedMission::id>(request.Number("mission_id")));
}

proto::GuildSharedMissionResult ListShared(Request& request) {
  proto::GuildSharedMissionResult reply;
  *reply.mutable_list() = SharedMissionsOf(request);
  *reply.mutable_ranking() =
      OfGuild(ThisWeeks<pmisc::GuildSharedMissionRankingList>(request), OwnGuild(request).guild_id());
  *reply.mutable_guild() = GuildOfPlayer(request);
  return reply;
}

pmisc::GuildSharedMission& TakeShared(Request& request) {
  auto& record = TakeMission(request, ThisWeeks<pmisc::GuildSharedMissionList>(request), RequestedShared(request),
                             MissionTermType::Weekly);
  record.set_day_monday(Today(request));  // any day of the week would do
  return record;
}

proto::GuildSharedMissionResult AcceptShared(Request& request) {
  const auto held = std::ranges::count_if(ThisWeeks<pmisc::GuildSharedMissionList>(request).list(), [&](auto& each) {
    return each.player_id() == request.PlayerId() && each.complete() == 0;
  });
  Require(held < goals::GuildSharedMissionData::kMostAccepted, "the player holds too many missions");
  TakeShared(request);
  return ListShared(request);
}

proto::GuildSharedMissionResult CancelShared(Request& request) {
  GiveUpMission(request, ThisWeeks<pmisc::GuildSharedMissionList>(request));
  return ListShared(request);
}

proto::GuildSharedMissionResult FinishShared(Request& request, pmisc::GuildSharedMission& record) {
  record.set_complete(1);
  auto& ranking = *ThisWeeks<pmisc::GuildSharedMissionRankingList>(request).mutable_list();
  const auto found = std::ranges::find_if(ranking, [&](const auto& each) {
    return each.guild_id() == record.guild_id() && each.player_id() == record.player_id();
  });
  auto& rank = found == ranking.end() ? *ranking.Add() : *found;
  rank.set_guild_id(record.guild_id());
  rank.set_player_id(request.PlayerId());
  rank.set_day_monday(Today(request));
  rank.set_count(rank.count() + 1);
  GrowGuild(request, GuildOfPlayer(request), RequestedShared(request).guild_exp());

  auto reply = ListShared(request);
  GrantOrSendGroup(request, RequestedShared(request).reward_group_id_personal(),
                   reply.mutable_receive_reward_list_personal());
  if (const uint32_t group = RequestedShared(request).reward_group_id_guild(); group != 0)
    GrantToGuild(request, group, GuildDeed::SharedMission, *reply.mutable_receive_reward_list_guild());
  return reply;
}

proto::GuildSharedMissionResult CompleteShared(Request& request) {
  auto& record = HeldRecord(request, ThisWeeks<pmisc::GuildSharedMissionList>(request));
  RequireReached(request, RequestedShared(request), MissionTermType::Weekly, record.start_progress());
  return FinishShared(request, record);
}

proto::GuildSharedMissionResult FinishSharedByItem(Request& request) {
  OwnGuild(request);
  if (!HasRight(request, guild::GuildRight::FinishMissions)) Refuse(ApiErrorCode::MissionPermissionError);
  auto& guild = GuildOfPlayer(request);
  const uint64_t cost = goals::GuildSharedMissionData::GetForceClearCost();
  if (guild.star() < cost) Refuse(ApiErrorCode::MissionResourceError);
  guild.set_star(guild.star() - cost);

  auto& records = ThisWeeks<pmisc::GuildSharedMissionList>(request);
  const bool isTaken = FindMissionRecord(request, records, request.Number("mission_id")) != nullptr;
  return FinishShared(request, isTaken ? HeldRecord(request, records) : TakeShared(request));
}

const Routes guildMissionRoutes = {
    {"/mission/guild/personal/list", ListPersonal},
    {"/mission/guild/personal/accept", AcceptPersonal},
    {"/mission/guild/personal/cancel", CancelPersonal},
    {"/mission/guild/personal/complete", CompletePersonal},
    {"/mission/guild/shared/list", ListShared},
    {"/mission/guild/shared/accept", AcceptShared},
    {"/mission/guild/shared/cancel", CancelShared},
    {"/mission/guild/shared/complete", CompleteShared},
    {"/mission/guild/shared/finishbyitem", FinishSharedByItem},
};

}  // namespace

pmisc::GuildPersonalMissionList PersonalMissionsOf(Request& request) {
  return OfGuild(TodaysRecords(request), OwnGuild(request).guild_id());
}

pmisc::GuildSharedMissionList SharedMissionsOf(Request& request) {
  return OfGuild(ThisWeeks<pmisc::GuildSharedMissionList>(request), OwnGuild(request).guild_id());
}

void FreeMissions(Request& request, uint64_t playerId) {
  const auto isOpen = [=](const auto& each) { return each.player_id() == playerId && each.complete() == 0; };
  EraseRecords(request.Shared<pmisc::GuildPersonalMissionList>(), isOpen);
  EraseRecords(request.Shared<pmisc::GuildSharedMissionList>(), isOpen);
}

}  // namespace world
