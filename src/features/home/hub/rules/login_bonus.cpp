/*
 * Joins a login bonus group from the master data with the player's position in it. The constructor
 * loads the rewards of all days and throws if the group is incomplete, while Append logs such an
 * error and leaves the bonus out. The position counts the days already received, so it is also the
 * index, from 0, of the day that comes next.
 */
#include "features/home/hub/rules/login_bonus.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/missions.h"
#include "pmaster/mission.pb.h"
#include "puser/player.pb.h"
#include "schema/enumeration.h"

namespace home {
namespace {

using proto::LoginBonusGroupType;

const pmaster::LoginBonusGroup& GroupOf(const puser::LoginBonus& record) {
  const uint32_t id = record.login_bonus_group_id();
  if (const auto group = master::Find<pmaster::LoginBonusGroup>(id)) return *group;
  throw engine::ArgumentError(engine::Format("login_bonus_group_master (id={0}) not found.", id), "record");
}

}  // namespace

LoginBonus::LoginBonus(const puser::LoginBonus& record) : LoginBonus(GroupOf(record), record.sequence()) {}

// Keeps only a pointer to the row, so the master data must outlive the bonus and its copies.
LoginBonus::LoginBonus(const pmaster::LoginBonusGroup& row, uint32_t sequence) : group(&row), sequence(sequence) {
  if (row.image().empty()) {
    throw engine::ArgumentError(engine::Format("login_bonus_group_master (id={0}) has no image.", row.id()), "group");
  }
  const auto table = master::LoginBonusMaster::FindByLoginBonusGroup(row);
  std::vector<const pmaster::LoginBonus*> rows(table.begin(), table.end());
  // After sorting, the place in the list is the day. Only the order of the numbers matters: rows
  // numbered 1, 2 and 4 become days 0, 1 and 2.
  std::ranges::stable_sort(rows, {}, &pmaster::LoginBonus::sequence);
  for (const auto* const day : rows) {
    days.push_back(common::BonusFactory::CreateListByGroupID(day->reward_group_id()));
    // Ensures that each day has at least one reward, which the calendar relies on when it takes
    // the first.
    if (!days.back().empty()) continue;
    throw engine::ArgumentError(
        engine::Format("reward_master corresponding to reward_group_master (id={0}) does not found.",
                       day->reward_group_id()),
        "group");
  }
}

void LoginBonus::Append(std::vector<LoginBonus>& bonuses, const puser::LoginBonus& record) {
  const auto isSame = [&](const LoginBonus& each) { return each.group->id() == record.login_bonus_group_id(); };
  if (std::ranges::any_of(bonuses, isSame)) return;  // each bonus is listed once
  // One faulty group must not cost the player the rest of the list.
  try {
    bonuses.emplace_back(record);
  } catch (const std::exception& problem) {
    engine::LogError(problem.what());
  }
}

const std::string& LoginBonus::Name() const { return master::MasterUtil::GetText(group->text_name()); }

LoginBonusGroupType::Enum LoginBonus::Type() const { return schema::Known<LoginBonusGroupType::Enum>(group->type()); }

bool LoginBonus::IsExpired(engine::DateTime now) const { return !master::IsInPeriod(*group, now); }

uint32_t LoginBonus::CurrentSequence() const {
  // A repeating bonus starts over: with 7 days, sequence 9 gives 2. Otherwise the result may reach
  // the number of days, which means that all are received. The check for days prevents a modulo by
  // zero.
  return group->repeat_flag() == 1 && !days.empty() ? sequence % MaxSequence() : sequence;
}

uint32_t LoginBonus::DaysPerRow() const {
  switch (Type()) {
    case LoginBonusGroupType::None:
      return 0;
    case LoginBonusGroupType::Daily:
    case LoginBonusGroupType::StartDash:
    case LoginBonusGroupType::Comeback:
      return 7;
    default:
      // The whole calendar counts as one row, so only its last day is marked as the end.
      return MaxSequence();
  }
}

common::Bonuses LoginBonus::GetBonusList(uint32_t day) const {
  // A day past the end gives an empty list instead of an error, and callers count on that.
  return day < days.size() ? days[day] : common::Bonuses();
}

std::optional<LoginBonus> LoginBonus::AtLastReceivedDay() const {
  // Nothing has been received yet, and the unsigned number can't go below 0.
  if (sequence == 0) return std::nullopt;
  LoginBonus before = *this;
  // Steps back in the full count, not in the repeated one. With 7 repeating days, sequence 7 is
  // day 0 of the next round, and 6 is rightly the last day of the round before.
  --before.sequence;
  return before;
}

}  // namespace home
