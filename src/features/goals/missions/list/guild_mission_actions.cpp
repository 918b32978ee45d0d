// The functions of MissionActions for guild missions. Each reply contains the guild's new list.

#include "app/stored_data/stored_context.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/goals/missions/list/mission_actions.h"
#include "features/goals/missions/rules/guild_mission_data.h"
#include "net/api/guild_api.h"
#include "net/api/mission_api.h"
#include "net/cache_latest_api_result.h"
#include "net/errors/request_exceptions.h"
#include "proto/battle_result.pb.h"
#include "proto/guild_contents.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace goals {

using app::Term;
using common::BonusFactory;
using engine::Task;
using net::MissionApi;

namespace {

net::Call<proto::GuildPersonalMissionResult> PersonalCall(MissionCommand::Kind kind, uint32_t id) {
  if (kind == MissionCommand::Accept) return MissionApi::GuildPersonalMissionAccept(id);
  if (kind == MissionCommand::Cancel) return MissionApi::GuildPersonalMissionCancel(id);
  return MissionApi::GuildPersonalMissionComplete(id, kind == MissionCommand::ClearNow);
}

net::Call<proto::GuildSharedMissionResult> SharedCall(MissionCommand::Kind kind, uint32_t id) {
  if (kind == MissionCommand::Accept) return MissionApi::GuildSharedMissionAccept(id);
  if (kind == MissionCommand::Cancel) return MissionApi::GuildSharedMissionCancel(id);
  if (kind == MissionCommand::ClearNow) return MissionApi::GuildSharedMissionFinisyByItem(id);
  return MissionApi::GuildSharedMissionComplete(id);
}

Task<bool> ConfirmClearNow(MissionPtr target) {
  if (const auto* const personal = dynamic_cast<const GuildPersonMissionData*>(target.get())) {
    co_return co_await ui::Confirm(Term("Mission/LabelPersonalMissionClearImmediatley", personal->GetSkipQuantity()));
  }
  if (!static_cast<const GuildSharedMissionData&>(*target).CanForceClear()) {
    co_await ui::Inform(Term("Mission/LabelNotHavePermissionClearImmediately"));
    co_return false;
  }
  const uint64_t cost = GuildSharedMissionData::GetForceClearCost();
  co_return co_await ui::Confirm(Term("Mission/LabelGuildSharedMissionClearImmediatley", cost));
}

}  // namespace

Task<> MissionActions::ExecuteForGuild(MissionCommand command) {
  const MissionData& target = *command.mission;
  if (target.GetStatus() != MissionStatus::Init && !target.IsCurrentDay()) {
    mission->Guild().ResetLists();
    co_return co_await Refuse(Term("Dialog/ErrorDayChanged"));
  }
  if (command.kind == MissionCommand::ClearNow && !co_await ConfirmClearNow(command.mission)) co_return;
  if (command.kind == MissionCommand::Cancel && !co_await ui::Confirm(Term("Mission/ConfirmGiveUp"), Term("GiveUp")))
    co_return;

  try {
    co_return co_await (target.Type() == MissionType::GuildPersonal ? ExecutePersonal(command)
                                                                    : ExecuteShared(command));
  } catch (const net::WebRequestException&) {
    // Usually another member was faster, or the player has left the guild.
  } catch (const engine::Cancelled&) {
    // The same, for requests whose refusal has no code.
  }
  // The player has seen the message. The guild or its facilities may have changed, which affects the player's power, so
  // request them again. Until the reply arrives, the last list remains.
  try {
    co_await net::GuildFacilityApi::ListAsync(true).InBackground();
  } catch (const engine::Cancelled&) {
    net::CacheLatestApiResult<proto::GuildFacilityList>::Instance().Clear();
  }
  mission->Guild().Reset();
  changed.OnNext({});
}

Task<> MissionActions::ExecutePersonal(MissionCommand command) {
  const auto before = character::ToBattleClearParam(app::StoredContext::Instance());
  const auto reply = co_await PersonalCall(command.kind, command.mission->GetMasterID());
  co_await mission->Guild().SetPersonalAsync(reply->list());
  co_await Present(BonusFactory::CreateBonusListSummaryByRewardInfoList(reply->receive_reward_list()), before);
}

Task<> MissionActions::ExecuteShared(MissionCommand command) {
  const auto before = character::ToBattleClearParam(app::StoredContext::Instance());
  const auto reply = co_await SharedCall(command.kind, command.mission->GetMasterID());
  co_await mission->Guild().SetSharedAsync(*reply);

  auto forGuild = BonusFactory::CreateBonusListSummaryByRewardInfoList(reply->receive_reward_list_guild());
  const bool isCleared = command.kind == MissionCommand::Receive || command.kind == MissionCommand::ClearNow;
  if (isCleared && forGuild.empty())
    forGuild = static_cast<const GuildSharedMissionData&>(*command.mission).GetMissionGuildRewards().bonusList;
  co_await Present(BonusFactory::CreateBonusListSummaryByRewardInfoList(reply->receive_reward_list_personal()), before);
  if (!forGuild.empty())
    co_await common::ItemGet::Open(std::move(forGuild), {.rewardDeliveryType = master::RewardDeliveryType::AsGuild});
}

}  // namespace goals
