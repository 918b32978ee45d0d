/*
 * Decides who holds a guild mission and what it gives. The constructors pass the server's record
 * to TakeRecord(), which stores owner and day. Ownership is compared with the clock on each call,
 * so it ends with the day or week, while progress and status stay as they were at creation.
 */
#include "features/goals/missions/rules/guild_mission_data.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "master/master_util.h"
#include "pmaster/guild.pb.h"
#include "pmisc/guild_mission.pb.h"
#include "proto/stored_data.pb.h"

namespace goals {

bool GuildMissionData::IsOwner() const {
  return HasOwner() && ownerId == app::StoredContext::Instance().Get<puser::Player>()->id();
}

// The day is empty if the mission has no record, so nobody holds it.
bool GuildMissionData::IsCurrentDay() const {
  if (day.empty()) return false;
  const auto now = app::AppDateTime::Now();
  return goal.term == MissionTermType::Weekly ? app::IsSameWeekday(day, now) : app::IsSameAppday(day, now);
}

GuildPersonMissionData::GuildPersonMissionData(const pmaster::GuildPersonalMission& row,
                                               const pmisc::GuildPersonalMission* record, bool canAccept,
                                               std::string memberName)
    : GuildMissionData(MissionType::GuildPersonal, row, MissionTermType::Day, canAccept, std::move(memberName)),
      skipItem(row.skip_item_id()),
      skipQuantity(row.skip_quantity()) {
  rewardGroupID = row.reward_group_id();
  // Comes last, because it evaluates `goal`, which the base constructor has filled. With an
  // outdated record, the status stays Init.
  if (record) TakeRecord(*record, record->day());
}

bool GuildPersonMissionData::CanPaySkip() const {
  return app::GetItemQuantity(app::StoredContext::Instance(), proto::RewardItemCategory::Item, skipItem) >=
         skipQuantity;
}

// A player who holds two shared missions may accept another; with three, CanAccept() is false for
// all of them.
GuildSharedMissionData::GuildSharedMissionData(const pmaster::GuildSharedMission& row,
                                               const pmisc::GuildSharedMission* record, const Member& member,
                                               std::string memberName)
    : GuildMissionData(MissionType::GuildShared, row, MissionTermType::Weekly, member.acceptedCount < kMostAccepted,
                       std::move(memberName)),
      member(member),
      guildRewardGroupId(row.reward_group_id_guild()) {
  rewardGroupID = row.reward_group_id_personal();
  if (record) TakeRecord(*record, record->day_monday());
}

uint64_t GuildSharedMissionData::GetForceClearCost() {
  return master::MasterUtil::GetConstantValue<uint64_t>("guild_shared_mission_immediate_clear_cost");
}

// Appends only the guild's bonuses; the title remains that of the member's rewards.
common::ReceiveBonus GuildSharedMissionData::GetAllGuildMissionRewards() const {
  auto all = GetMissionRewards();
  std::ranges::copy(GetMissionGuildRewards().bonusList, std::back_inserter(all.bonusList));
  return all;
}

}  // namespace goals
