#include "features/gvg/practice/rules/training_status.h"

#include "app/context/guild_context.h"
#include "features/gvg/practice/rules/practice_info.h"
#include "features/gvg/practice/rules/training_schedule.h"
#include "master/master_util.h"

namespace gvg {
namespace {

using engine::DateTime;
using master::MasterUtil;
using Status = TrainingStatus;

// A guild must wait after having had a room, unless a newer application has led to a battle.
bool IsHeldBack(const GvgPracticeInfo& info) {
  if (info.entryAt <= info.penaltyStart) return true;
  if (info.HasLiveBattle()) return false;
  return info.entryAt <= info.battleStart || info.Match() > MatchStatus::Established;
}

Status BattleStatusOf(const GvgPracticeInfo& info, DateTime now) {
  if (!info.HasLiveBattle() || info.battleEnd < now) return Status::None;
  if (now < info.battleOpen) return Status::BattleReady;
  return now <= info.battleStart ? Status::BattleEnterOpen : Status::InBattle;
}

Status EntryStatusOf(const GvgPracticeInfo& info) {
  const auto& entry = info.reply.gvg_practice_matching();
  if (entry.gvg_id() == 0 || entry.guild_id() == 0) return Status::None;
  const bool isWaiting = info.Match() == MatchStatus::NotEstablished && info.matchingAt < info.entryAt;
  if (isWaiting && info.entryAt > info.penaltyStart)
    return entry.is_room_owner() == 1 ? Status::WaitMatchingRoom : Status::WaitMatchingRandom;
  const bool isArranged = info.Match() == MatchStatus::Established && info.reply.gvg_practice_battle().status() == 0;
  return isArranged ? Status::BattleReady : Status::None;
}

}  // namespace

Status StatusOf(const GvgPracticeInfo* info, const GvGTrainingSchedule& schedule, DateTime now) {
  const auto& guild = app::GuildContext::Instance().GuildDetail();
  if (guild && guild->lv() < MasterUtil::GetConstantValue<uint32_t>("gvg_practice_required_guild_lv", 1))
    return Status::NotEnoughGuildLevel;
  if (!schedule.IsEnableApply(now)) return Status::OutrangeApply;
  if (schedule.FindStopRange(now)) return Status::DuringSuspension;
  if (!info) return Status::EnableApply;

  if (info->penaltyStart <= now && now <= info->penaltyEnd) {
    if (info->penalty != proto::GvgPracticePenaltyType::RoomOwner) return Status::PenaltyInterval;
    if (IsHeldBack(*info)) return Status::Interval;
  }
  if (const Status battle = BattleStatusOf(*info, now); battle != Status::None) return battle;
  if (const Status entry = EntryStatusOf(*info); entry != Status::None) return entry;
  const auto limit = MasterUtil::GetConstantValue<uint32_t>("gvg_reserve_wait_limit_minutes");
  return info->minWaitingMinutes >= limit ? Status::FullyBooked : Status::EnableApply;
}

bool IsBattle(Status status) { return status >= Status::BattleReady && status <= Status::InBattle; }

}  // namespace gvg
