#include "net/auth/player_login.h"

#include <algorithm>

#include "app/advertising/ads.h"
#include "app/build_information/server_information.h"
#include "app/cloud/cloud_service_listener.h"
#include "app/context/observation.h"
#include "app/notifications/local_push_notification.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "engine/device/cloud_services.h"
#include "engine/device/services.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/blank.h"
#include "engine/text/format.h"
#include "net/api/app_api.h"
#include "net/api/guild_api.h"
#include "net/api/player_api.h"
#include "net/web_config.h"
#include "puser/player.pb.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/multiplay_view.h"
#include "realtime/service/realtime_client.h"

namespace net {
namespace {

using engine::Task;
using realtime::MultiplayManager;

realtime::MultiplayView& View() { return *realtime::RealtimeClient::Current().Setup().view; }

Task<> ConnectRealtime(uint64_t playerId) {
  try {
    co_await MultiplayManager::InitialConnect(playerId, ProtoHttpConfig::GetSessionId());
  } catch (const realtime::OverRetryException& problem) {
    View().ShowOverRetry();
    throw engine::Cancelled(problem.what());
  }
  const auto& limit = LoginServices::Instance().maxRealtimePlayers;
  const bool isFull = co_await MultiplayManager::TryDisconnectIfMaxCcuReached(limit ? limit() : 0);
  if (isFull) throw engine::Cancelled("The realtime service has reached its limit of players.");
}

Task<> RegisterForMessages() {
  const std::string token = app::CloudServiceListener::Instance().Token();
  if (engine::IsBlank(token)) co_return engine::LogInfo("There is no token for push messages.");
  co_await FcmApi::Add(token).With(RequestOption::ThrowOnError);
}

}  // namespace

Task<> PlayerLogin::PlayerLoginAsync(uint64_t playerId) {
  const auto& services = LoginServices::Instance();
  app::CloudServiceListener::Instance().GetTokenAsync().Forget();  // wanted at the end

  ProtoHttpConfig::SetPlayerId(playerId);
  app::LocalPushNotification::Instance().SetPlayer(playerId);
  engine::AppServices().crashes->SetKey("player_id", std::to_string(playerId));
  co_await PlayerApi::LoadAsync().With(RequestOption::ThrowOnError);
  co_await ConnectRealtime(playerId);
  if (services.connectParty) co_await services.connectParty();

  app::SaveData::Instance().SetPlayerId(playerId);
  co_await app::SaveData::Instance().LoadAsyncPlayer();

  const auto& view = realtime::RealtimeClient::Current().Setup().view;
  const auto& world = app::ServerInformation::Instance().CurrentWorld();
  co_await RealtimeContext::Instance().InitializeAsync(world.realtimeUri, view, services.chat);
  if (services.prepareChats) services.prepareChats();

  co_await GuildFacilityApi::ListAsync(true).With(RequestOption::ThrowOnError);
  co_await RegisterForMessages();
  app::Ads().SavePlayerIdIfNeeded(playerId);
  app::Observation::Instance().Start(services.observePower ? services.observePower() : rx::Never<uint32_t>());
}

std::shared_ptr<const puser::Player> PlayerLogin::GetLoginPlayer() {
  const auto& players = app::StoredContext::Instance().playerList;
  if (players.empty()) throw engine::InvalidOperation("No player has been created.");
  const auto selected = app::SaveData::Instance().GetData(app::SaveDataKey::SelectedPlayerId, uint64_t{0});
  const auto found = std::ranges::find(players, selected, [](const auto& player) { return player->id(); });
  if (found != players.end()) return *found;
  if (selected != 0) engine::LogWarning(engine::Format("Selected player not found. id:{0}.", selected));
  return players.front();
}

}  // namespace net
