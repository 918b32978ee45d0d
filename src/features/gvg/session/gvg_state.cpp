#include "features/gvg/session/gvg_state.h"

#include "app/build_information/server_information.h"
#include "app/device/country_code.h"
#include "app/stored_data/stored_context.h"
#include "engine/device/device.h"
#include "engine/device/services.h"
#include "engine/errors.h"
#include "engine/task/waits.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "features/gvg/war/requests/fetch_map.h"
#include "features/gvg/war/rules/map/map_reader.h"
#include "proto/stored_data.pb.h"
#include "puser/player.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace gvg {
namespace {

using character::Parameter;

RoomJoinOp OwnRoomJoin(uint32_t battleFieldId) {
  constexpr int32_t kGender = 2;
  const auto& stored = app::StoredContext::Instance();
  const auto player = stored.Get<puser::Player>();
  const auto guild = stored.Get<proto::GuildInfo>();
  const auto total = character::ParameterFactory::CreateByTotal();

  RoomJoinOp join{.roomId = static_cast<int32_t>(battleFieldId),
                  .guildId = guild ? guild->guild_id() : 0,
                  .playerSpec = {.playerId = player->id(),
                                 .name = player->nickname(),
                                 .job = static_cast<eJob>(player->job_id()),
                                 .gender = kGender},
                  .cp = total->Power(),
                  .accountId = player->account_id(),
                  .country = app::GetCountryCode(),
                  .adId = engine::AppServices().attribution->DeviceId(),
                  .store = engine::StoreName};
  for (const auto& line : total->Entities()) {
    const auto amount = [&line](Parameter kind) { return engine::TruncateTo<int32_t>(line.Parameter().Get(kind)); };
    join.playerSpec.parameters.push_back({line.Index(), {amount(Parameter::Hp), amount(Parameter::Mp)}});
  }
  return join;
}

// Sends a frame and waits for the answer. Without one the player sees an error and the entry is cancelled.
template <class Event>
engine::Task<> Ask(auto frame, std::function<bool(const Event&)> isAnswer = [](const Event&) { return true; }) {
  constexpr double kLongestSilence = 30;  // seconds, as for the connection check on the field
  const auto& server = WebuSocketManager::Instance();
  const auto& time = engine::FrameLoop::Current().Time();
  const auto answered = engine::EndOf(server.On<Event>().Where(isAnswer).Take(1));
  WebuSocketManager::Instance().Send(frame);
  co_await engine::Until([&, end = time.unscaled + kLongestSilence] {
    return answered.IsDone() || server.IsRefused() || server.IsDisconnected() || time.unscaled > end;
  });
  if (answered.IsDone()) co_return;
  if (!server.IsRefused()) co_await ui::Inform(app::Term("Gvg/GvGFailedToEntry"));
  throw engine::Cancelled("The war server let nobody in.");
}

}  // namespace

engine::Task<> GvGState::InitAsync(uint32_t battleFieldId) {
  const auto& own = WarSgl::Instance();
  if (own.GetPlayer() && own.GetWar()->gvgBattleFieldId == battleFieldId) co_return;
  LeaveWar();

  co_await FetchMapAsync(battleFieldId);
  const auto join = OwnRoomJoin(battleFieldId);
  const auto roomId = join.roomId;
  WebuSocketManager::Instance().Connect(app::ServerInformation::Instance().FormatGvgUrl(roomId));
  co_await Ask<from_server::SetId>(to_server::SetId{join.playerSpec.playerId, roomId});
  co_await Ask<from_server::RoomJoin>(
      join, [id = join.playerSpec.playerId](const auto& joined) { return joined.spec.playerId == id; });
  co_await Ask<from_server::SyncAll>(to_server::SyncAll{});
  if (!own.GetPlayer()) throw engine::InvalidOperation("The player isn't in the war's snapshot.");
}

void GvGState::LeaveWar() {
  WebuSocketManager::Instance().Close();
  WarSgl::Instance().Leave();
}

}  // namespace gvg
