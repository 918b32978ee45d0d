#include "features/gvg/practice/requests/gvg_training.h"

#include "app/clock/app_date_time.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "master/queries/guilds.h"
#include "net/api/gvg_api.h"
#include "net/errors/api_error_code.h"
#include "net/errors/error_handlers.h"
#include "net/errors/request_exceptions.h"
#include "pmaster/gvg.pb.h"

namespace gvg {

using engine::Task;
using guild::GuildUtils;
using net::GvGTrainingApi;

GvGTraining::GvGTraining() : gvgId(master::GvgMaster::FindByType(proto::GvgType::Practice)->id()), schedule(gvgId) {}

void GvGTraining::UpdateStatus() {
  const TrainingStatus last =
      std::exchange(status, StatusOf(info ? &*info : nullptr, schedule, app::AppDateTime::Now()));
  if (status != last) changes.OnNext({});
}

bool GvGTraining::SetInfo(const proto::GvgPracticeInfo& reply) {
  if (net::ApiErrorCode::Get(reply.error()) != net::ApiErrorCode::None) return false;
  info.emplace(reply, GuildUtils::OwnGuild()->guild(), GuildUtils::OwnGuildId());
  schedule.UpdateSchedule(reply);
  status = StatusOf(&*info, schedule, app::AppDateTime::Now());
  changes.OnNext({});
  return true;
}

Task<> GvGTraining::UpdateInformation() {
  co_await guild::LoadOwnGuild();
  SetInfo(*co_await GvGTrainingApi::TopAsync(gvgId));
}

Task<> GvGTraining::FollowOthers() { SetInfo(*co_await GvGTrainingApi::TopAsync(gvgId).InBackground()); }

Task<bool> GvGTraining::Send(net::Call<proto::GvgPracticeInfo> request) {
  bool isDone = false;
  try {
    const auto reply = co_await request;
    isDone = SetInfo(*reply);
    if (!isDone) co_await net::NotifyOnly(reply->error(), net::ErrorFormatter::Api());
  } catch (const net::WebRequestException&) {
  }
  if (!isDone) Run(UpdateInformation());
  co_return isDone;
}

Task<bool> GvGTraining::RequestCreateRoom(TrainingConditions conditions, std::string roomName, std::string password) {
  const auto [minutes, members, power] = conditions;
  const auto unsignedOf = [](int value) { return static_cast<uint32_t>(value); };
  return Send(GvGTrainingApi::EntryCreateRoomAsync(
      gvgId, {.power = unsignedOf(power), .members = unsignedOf(members), .matchTime = unsignedOf(minutes)}, roomName,
      password));
}

Task<bool> GvGTraining::RequestRandomMatch() { return Send(GvGTrainingApi::EntryRandomMatchAsync(gvgId)); }

Task<bool> GvGTraining::RequestMatch(std::string password, uint64_t matchGuildId) {
  return Send(GvGTrainingApi::EntryMatchRequestAsync(gvgId, password, matchGuildId));
}

Task<bool> GvGTraining::RequestCancel() { return Send(GvGTrainingApi::CancelAsync(gvgId)); }

}  // namespace gvg
