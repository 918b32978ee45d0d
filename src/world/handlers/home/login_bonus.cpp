// Login bonuses: one day of each open calendar per game day. The one for returning players isn't given. A new player's
// first week has a calendar of its own, which includes the rewards of the daily one.

#include "world/handlers/home/login_bonus.h"

#include "app/clock/game_day.h"
#include "features/home/hub/rules/login_bonus.h"
#include "master/look_up.h"
#include "master/queries/missions.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/mission.pb.h"
#include "proto/field.pb.h"
#include "proto/reward.pb.h"
#include "world/belongings.h"
#include "world/handlers/gvg/battle_fields.h"
#include "world/refusal.h"
#include "world/request.h"
#include "world/routes.h"

namespace world {
namespace {

puser::LoginBonus LoginRecordOf(Request& request, const pmaster::LoginBonusGroup& group) {
  const auto& records = request.Data().login_bonus().list();
  const auto found = records.find(group.id());
  puser::LoginBonus record = found == records.end() ? puser::LoginBonus() : found->second;
  record.set_login_bonus_group_id(group.id());
  return record;
}

bool IsReceivedToday(Request& request, const puser::LoginBonus& record) {
  return record.sequence() > 0 && app::IsSameAppdate(record.last_reward_receive_at(), request.Now());
}

// Tells whether the calendar belongs to the battle field that the player's guild holds.
bool IsHoldersCalendar(Request& request, uint32_t groupId) {
  const auto field =
      master::Find<pmaster::GvgBattleField>(FieldHeldBy(request, request.Data().guild_info().guild_id()));
  return field &&
         master::Find<pmaster::GvgBattleFieldContents>(field->battle_field_contents_id())->winner_login_bonus_id() ==
             groupId;
}

bool IsCalendarRunning(Request& request, const puser::LoginBonus& record) {
  const home::LoginBonus bonus(record);
  if (bonus.Type() == proto::LoginBonusGroupType::Comeback || bonus.IsExpired(request.Now())) return false;
  if (bonus.Type() > proto::LoginBonusGroupType::Comeback && !IsHoldersCalendar(request, bonus.GroupMaster().id()))
    return false;
  return bonus.CurrentSequence() < bonus.MaxSequence() || IsReceivedToday(request, record);
}

bool IsLoginBonusDue(Request& request, const puser::LoginBonus& record) {
  if (!IsCalendarRunning(request, record) || IsReceivedToday(request, record)) return false;
  if (home::LoginBonus(record).Type() != proto::LoginBonusGroupType::Daily) return true;
  // The first week's bonus comes in its place.
  return std::ranges::none_of(master::LoginBonusGroupMaster::FindAll(), [&](const auto* group) {
    return group->type() == proto::LoginBonusGroupType::StartDash &&
           IsLoginBonusDue(request, LoginRecordOf(request, *group));
  });
}

proto::UserLoginBonus ListLoginBonuses(Request& request) {
  proto::UserLoginBonus reply;
  for (const auto* const group : master::LoginBonusGroupMaster::FindAll()) {
    const auto record = LoginRecordOf(request, *group);
    if (group->display_flag() != 0 && IsCalendarRunning(request, record)) *reply.add_list() = record;
  }
  return reply;
}

void MarkDayAsReceived(Request& request, puser::LoginBonus record) {
  record.set_sequence(record.sequence() + 1);
  record.set_last_reward_receive_at(request.Date());
  (*request.Data().mutable_login_bonus()->mutable_list())[record.login_bonus_group_id()] = record;
}

void MarkDailyBonusesAsReceived(Request& request) {
  for (const auto* const group : master::LoginBonusGroupMaster::FindAll()) {
    const auto record = LoginRecordOf(request, *group);
    if (group->type() == proto::LoginBonusGroupType::Daily && IsCalendarRunning(request, record) &&
        !IsReceivedToday(request, record))
      MarkDayAsReceived(request, record);
  }
}

proto::LoginBonusReceiveList ReceiveLoginBonus(Request& request) {
  const auto& group = Existing(master::Find<pmaster::LoginBonusGroup>(request.Number("login_bonus_group_id")));
  const auto record = LoginRecordOf(request, group);
  Require(IsLoginBonusDue(request, record), "This login bonus isn't due.");

  proto::LoginBonusReceiveList reply;
  const uint32_t day = home::LoginBonus(record).CurrentSequence();
  for (const auto* const row : master::LoginBonusMaster::FindByLoginBonusGroup(group)) {
    if (row->sequence() == day + 1) GrantGroup(request, row->reward_group_id(), reply.mutable_inventory_receive_list());
  }
  MarkDayAsReceived(request, record);
  if (group.type() == proto::LoginBonusGroupType::StartDash) MarkDailyBonusesAsReceived(request);
  return reply;
}

const Routes loginBonusRoutes = {{"/loginbonus/list", ListLoginBonuses}, {"/loginbonus/receive", ReceiveLoginBonus}};

}  // namespace

void AddDueLoginBonuses(Request& request, proto::FieldTopResponse& reply) {
  for (const auto* const group : master::LoginBonusGroupMaster::FindAll()) {
    const auto record = LoginRecordOf(request, *group);
    if (IsLoginBonusDue(request, record)) *reply.add_login_bonus() = record;
  }
}

}  // namespace world
