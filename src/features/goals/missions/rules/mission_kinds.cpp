/*
 * Creates the daily, event, important, advertising and season pass missions from master rows and
 * the player's records. Except for advertisements, the constructors end with Evaluate(), which
 * reads `goal`, so start value and parameter must be set before it. The reward methods extend the
 * base rewards with points or experience, which aren't part of the reward group.
 */
#include "features/goals/missions/rules/mission_kinds.h"

#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "engine/text/format.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/boosts.h"
#include "pmaster/advertising.pb.h"
#include "pmaster/event.pb.h"
#include "pmaster/mission.pb.h"
#include "pmisc/guild.pb.h"
#include "proto/stored_data.pb.h"

namespace goals {

using app::AppDateTime;
using app::StoredContext;
using common::BonusFactory;
using common::BonusType;
using master::BoostMaster;

namespace {

// Groups with value 0 are open to everyone. Value 1 needs a guild member who joined more than a
// day before the event opened: after joining on day 1 at 10:00, an event that opens on day 3
// counts, but one that opens on day 2 at 09:00 doesn't. Other values, a null member and an
// unreadable join time give false.
bool MeetsGuildCondition(const pmaster::EventMissionGroup& group, const pmisc::GuildMember* member) {
  if (group.guild_mission() == 0) return true;
  if (group.guild_mission() != 1 || !member) return false;
  const auto joined = AppDateTime::TryParseDateTime(member->last_joined_at());
  return joined && AppDateTime::IsBefore(joined->AddDays(1), group.open_date());
}

}  // namespace

// ---- daily

DailyMissionData::DailyMissionData(const pmaster::DailyMission& row)
    : MissionData(MissionType::Daily, row, MissionTermType::Day) {
  rewardGroupID = row.reward_group_id();
  count = row.point();
  displayPriority = row.display_priority();
  const auto record = app::FindRecord(StoredContext::Instance().Get<proto::StoredDailyMission>(), row.id());
  // The record may be from an earlier day. It counts as received only on the same game day, so the
  // mission starts again on the next one.
  Evaluate(record && record->complete() == 1 && app::IsSameAppday(record->day(), AppDateTime::Now()));
}

common::Bonus DailyMissionData::GetDailyPointBonus() const {
  return BonusFactory::Create({.type = BonusType::MissionDailyPoint, .quantity = count});
}

common::ReceiveBonus DailyMissionData::GetMissionRewards() const {
  auto rewards = MissionData::GetMissionRewards();
  const auto boost =
      BoostMaster::GetBoostValueRate(StoredContext::Instance(), proto::BoostSourceMain::DailyMissionReward);
  rewards.bonusList = BonusFactory::BoostBonuses(std::move(rewards.bonusList), boost);
  // Added after the boost, so that the points keep their plain amount. They must match `count`,
  // which GetMissionCount() reports once the reward is received.
  rewards.bonusList.push_back(GetDailyPointBonus());
  return rewards;
}

bool DailyMissionData::IsBoosted() const {
  return BoostMaster::IsBoostAvailable(StoredContext::Instance(), proto::BoostSourceMain::DailyMissionReward);
}

// Goes by the last update of the counter, not by the mission's record. Without a counter, returns
// false.
bool DailyMissionData::IsCurrentDay() const {
  const auto counter = MissionUserService::GetCategoryProgress(goal.categoryId);
  return counter && app::IsSameAppdate(counter->last_update(), AppDateTime::Now());
}

// ---- event

EventMissionData::EventMissionData(const pmaster::EventMission& row, uint32_t totalPoint,
                                   const puser::EventMission& record, const pmisc::GuildMember* guildMember)
    : MissionData(MissionType::Event, row, MissionTermType::Default), row(row), totalPoint(totalPoint) {
  // The row must name a group that exists in the master data, because the result is dereferenced
  // directly.
  const auto& group = *master::Find<pmaster::EventMissionGroup>(row.event_mission_group_id());
  closeDate = AppDateTime::ParseDateTime(group.close_date());
  // Stored apart from the status: a mission can be complete and still fail this condition, so
  // callers have to check both.
  satisfiesGuildCondition = MeetsGuildCondition(group, guildMember);
  rewardGroupID = row.reward_group_id();
  count = row.point();
  groupId = group.id();
  goal.startValue = record.start_progress();
  goal.parameter = ProgressParameter::Of(row, group);
  Evaluate(record.complete() == 1);
}

// At the exact closing time, the mission is still open.
bool EventMissionData::IsClosed() const { return AppDateTime::Now() > closeDate; }

common::ReceiveBonus EventMissionData::GetMissionRewards() const {
  auto rewards = MissionData::GetMissionRewards();
  // Added even if the mission gives 0 points.
  rewards.bonusList.push_back(BonusFactory::Create({.type = BonusType::MissionEventPoint, .quantity = count}));
  return rewards;
}

// ---- important

ImportantMissionData::ImportantMissionData(const pmaster::ImportantMission& row, std::string voiceCue)
    : MissionData(MissionType::Important, row, MissionTermType::Default),
      exp(row.exp()),
      voiceCue(std::move(voiceCue)) {
  rewardGroupID = row.reward_group_id();
  // Each received mission counts as one point, so three received missions of a group give 3.
  count = 1;
  groupId = row.important_mission_group_id();
  const auto record = app::FindRecordIf(StoredContext::Instance().Get<proto::StoredImportantMission>(),
                                        [&](const auto& each) { return each.mission_id() == row.id(); });
  // A mission without a record keeps the default start value and is evaluated like any other.
  if (record) goal.startValue = record->start_progress();
  Evaluate(record && record->complete() == 1);
}

common::ReceiveBonus ImportantMissionData::GetMissionRewards() const {
  auto rewards = MissionData::GetMissionRewards();
  // Leave out the entry if there is no experience, so that no bonus with quantity 0 appears.
  if (exp != 0) rewards.bonusList.push_back(BonusFactory::Create({.type = BonusType::JobExp, .quantity = exp}));
  return rewards;
}

// ---- advertising

AdvertisingMissionData::AdvertisingMissionData(const pmaster::AdvertisingMission& row)
    : MissionData(MissionType::Advertising),
      advertisement(economy::AdvertisementRepository::Create(row.advertising_id())),
      descriptionName(row.text_description()) {
  // The advertisement's id serves as the mission's id.
  mstID = row.advertising_id();
  textName = row.text_name();
  rewardGroupID = row.reward_group_id();
  // There is no counter to evaluate, so the status follows from the remaining views: with two left
  // the mission is Done and can be received, and with none left it is Received.
  status = advertisement.GetRemainingCount() > 0 ? MissionStatus::Done : MissionStatus::Received;
}

std::string AdvertisingMissionData::GetDescription() const {
  return descriptionName != 0 ? engine::Format(master::MasterUtil::GetText(descriptionName), 0) : "";
}

// ---- season pass

SeasonPassMissionData::SeasonPassMissionData(const pmaster::SeasonPassDailyMission& row,
                                             const puser::SeasonPassDailyMission& record)
    : MissionData(MissionType::SeasonDaily, row, MissionTermType::Day), seasonExp(row.exp()) {
  // The rows have no priority that is read here, so missions are ordered by id. The reward group
  // isn't set, so it stays 0, for which MissionRewardsOf() returns nothing.
  displayPriority = row.id();
  Evaluate(record.complete() == 1);
}

// Unlike the daily kind, takes a start value from the record and uses the default term.
SeasonPassMissionData::SeasonPassMissionData(const pmaster::SeasonPassWeeklyMission& row,
                                             const puser::SeasonPassWeeklyMission& record)
    : MissionData(MissionType::SeasonWeekly, row, MissionTermType::Default), seasonExp(row.exp()) {
  displayPriority = row.id();
  // Must be set before Evaluate(), which calculates the progress from it.
  goal.startValue = record.start_progress();
  Evaluate(record.complete() == 1);
}

}  // namespace goals
