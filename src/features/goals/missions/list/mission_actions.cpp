#include "features/goals/missions/list/mission_actions.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "audio/voice_helper.h"
#include "engine/rx/time.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/goals/missions/rules/mission_kinds.h"
#include "master/look_up.h"
#include "master/queries/missions.h"
#include "net/api/mission_api.h"
#include "net/errors/api_error_code.h"
#include "net/errors/request_exceptions.h"
#include "pmaster/event.pb.h"
#include "proto/nocontent.pb.h"
#include "proto/reward.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/advertisement_dialog.h"

namespace goals {

using app::Term;
using common::BonusFactory;
using engine::Task;
using net::MissionApi;

namespace {

std::vector<uint32_t> MasterIdsOf(const MissionList& batch) {
  std::vector<uint32_t> ids;
  for (const auto& mission : batch) ids.push_back(mission->GetMasterID());
  return ids;
}

proto::BattleClearParam JobState() { return character::ToBattleClearParam(app::StoredContext::Instance()); }

void Append(common::Bonuses& to, const common::Bonuses& more) { to.insert(to.end(), more.begin(), more.end()); }

std::string ReasonToRefuse(const MissionRewardData& reward) {
  if (reward.type == MissionType::Daily && !reward.IsCurrentDay()) return Term("Dialog/ErrorDayChanged");
  if (reward.type != MissionType::Event) return {};
  const auto row = master::MissionMaster::FindEventMissionRewardById(reward.mstID);
  const auto group = master::Find<pmaster::EventMissionGroup>(row->event_mission_group_id());
  const bool isOver = app::AppDateTime::IsAfter(app::AppDateTime::Now(), group->close_date());
  return isOver ? Term("Mission/LabelMissionEventClose") : std::string();
}

std::string VoiceOf(const MissionRewardData& group) {
  return ImportantMissionVoices::Of(*master::MissionMaster::FindImportantMissionGroupById(group.mstID)).groupReceived;
}

Task<common::Bonuses> RequestReward(MissionRewardData reward) {
  if (reward.type == MissionType::Daily) {
    const auto reply = co_await MissionApi::DailyMissionReward(reward.mstID);
    co_return BonusFactory::CreateBonusListSummaryByRewardInfoList(reply->receive_reward_list());
  }
  const bool isEvent = reward.type == MissionType::Event;
  co_await (isEvent ? MissionApi::EventMissionRewardReceive(reward.mstID)
                    : MissionApi::ImportantMissionReward(reward.mstID));
  co_return reward.GetMissionRewards().bonusList;
}

}  // namespace

Task<> MissionActions::Execute(MissionCommand command) {
  const MissionData& target = *command.mission;
  if (IsGuildMission(target.Type())) return ExecuteForGuild(command);
  if (!target.IsComplete()) return engine::Finished();
  if (command.kind == MissionCommand::Watch) return Watch(command.mission);
  if (const auto* const important = dynamic_cast<const ImportantMissionData*>(&target))
    return ReceiveAndShow(MissionApi::ImportantMissionComplete(target.GetMasterID()), {}, important->GetVoiceCue());
  return ReceiveAll({command.mission});
}

Task<> MissionActions::ReceiveAll(MissionList missions) {
  std::erase_if(missions, std::not_fn(&MissionData::IsComplete));
  const MissionType type = missions.empty() ? MissionType::None : missions.front()->Type();
  if (type == MissionType::Daily) return ReceiveDaily(std::move(missions));
  return type == MissionType::Event ? ReceiveEvent(std::move(missions)) : engine::Finished();
}

Task<> MissionActions::ReceiveDaily(MissionList batch) {
  if (!std::ranges::all_of(batch, &MissionData::IsCurrentDay)) return Refuse(Term("Dialog/ErrorDayChanged"));
  common::Bonuses points;
  for (const auto& each : batch) points.push_back(static_cast<const DailyMissionData&>(*each).GetDailyPointBonus());
  return ReceiveAndShow(MissionApi::DailyMissionComplete(MasterIdsOf(batch)), points);
}

Task<> MissionActions::ReceiveEvent(MissionList batch) {
  const std::string notJoined = Term("Mission/LabelRewardCannotReceiveBecauseNoGuildAtMissionStart");
  common::Bonuses bonuses;
  for (const auto& each : batch) {
    const auto& event = static_cast<const EventMissionData&>(*each);
    if (event.IsClosed()) co_return co_await Refuse(Term("Mission/LabelMissionEventClose"));
    if (!event.SatisfiedGuildMissionCondition()) co_return co_await ui::Inform(notJoined);
    Append(bonuses, event.GetMissionRewards().bonusList);
  }

  const auto before = JobState();
  std::optional<int64_t> refusedWith;
  try {
    co_await MissionApi::EventMissionComplete(MasterIdsOf(batch));
  } catch (const net::WebRequestException& refusal) {
    refusedWith = refusal.code;  // the player has already seen the error message
  }
  if (!refusedWith) co_await Present(bonuses, before);
  if (refusedWith == net::ApiErrorCode::GuildEventNotJoined) co_await ui::Inform(notJoined);
}

Task<> MissionActions::ReceiveRewards(std::vector<MissionRewardData> rewards) {
  std::erase_if(rewards, std::not_fn(&MissionRewardData::IsCompleted));
  common::Bonuses bonuses;
  std::string voice, refusal;
  const auto before = JobState();
  try {
    for (const auto& reward : rewards) {
      refusal = ReasonToRefuse(reward);
      if (!refusal.empty()) break;
      Append(bonuses, co_await RequestReward(reward));
      if (reward.type == MissionType::Important) voice = VoiceOf(reward);
    }
  } catch (const engine::Cancelled&) {
    // The player has seen the message. Still show the rewards received before the refusal.
  }
  co_await Present(bonuses, before, voice);
  if (!refusal.empty()) co_await ui::Inform(refusal);
}

Task<> MissionActions::ReceiveAndShow(net::Call<proto::MissionResult> call, common::Bonuses extra, std::string voice) {
  const auto before = JobState();
  const auto reply = co_await call;
  auto bonuses = BonusFactory::CreateBonusListSummaryByRewardInfoList(reply->receive_reward_list());
  Append(bonuses, extra);
  co_await Present(bonuses, before, voice);
}

Task<> MissionActions::Watch(MissionPtr offer) {
  const auto& slot = static_cast<const AdvertisingMissionData&>(*offer).GetAdvertisement();
  const bool isWatched = co_await ui::ConfirmAdvertisement(
      {Term("Mission/ConfirmAdvertising"), slot.GetCurrentCount(), slot.GetMaxCount()});
  if (isWatched) co_await ReceiveAndShow(MissionApi::AdvertisingMissionComplete(slot.Id()));
}

Task<> MissionActions::Refuse(std::string reason) {
  changed.OnNext({});
  return ui::Inform(std::move(reason));
}

Task<> MissionActions::Present(common::Bonuses bonuses, proto::BattleClearParam before, std::string voice) {
  constexpr double kVoiceDelay = 1.2;

  changed.OnNext({});
  const uint32_t jobId = app::StoredContext::Instance().Get<puser::Player>()->job_id();
  const common::JobExperienceArgs experience(before, JobState(), jobId);
  if (bonuses.empty() && !experience.HasChangeExp()) return engine::Finished();

  if (!voice.empty())
    delayedVoice = rx::Timer(kVoiceDelay).Subscribe([voice](auto) { audio::VoiceHelper::Play(voice); });
  common::ItemGetOptions options;
  if (experience.HasChangeExp()) options.jobExpArgs = experience;
  return common::ItemGet::Open(std::move(bonuses), options);
}

}  // namespace goals
