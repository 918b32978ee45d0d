#include "net/auth/multiplay_settings.h"

#include "app/build_information/server_information.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "net/auth/authorization_sequence.h"
#include "net/auth/jwt_token.h"
#include "net/status/reachability.h"
#include "net/web_config.h"
#include "proto/account.pb.h"
#include "puser/player.pb.h"
#include "realtime/service/web_socket_link.h"

namespace net {
namespace {

std::unique_ptr<realtime::Link> OpenLink(const realtime::ServiceAddress& address) {
  Reachability::Update();
  return realtime::LinkOverWebSocket(address);
}

std::string MasterServer() { return app::ServerInformation::Instance().CurrentWorld().multiplayAddress; }

// The demo battle runs before the first login.
uint64_t PlayerId() {
  if (const auto player = app::StoredContext::Instance().Get<puser::Player>()) return player->id();
  return app::SaveData::Instance().GetData(app::SaveDataKey::SelectedPlayerId, uint64_t{0});
}

engine::Task<std::string> Reauthorize() {
  const auto account = co_await AuthorizationSequence::Authorize("multiplay");
  co_return account->token();
}

}  // namespace

realtime::RealtimeClient::Settings MultiplaySettings(std::shared_ptr<realtime::MultiplayView> view) {
  const auto& build = app::BuildInformation::Instance();
  return {.openLink = OpenLink,
          .masterServer = MasterServer,
          .applicationId = build.multiplayApplicationId,
          .applicationVersion = build.version,
          .session = {.playerId = PlayerId,
                      .token = ProtoHttpConfig::GetSessionId,
                      .isExpired = [](const std::string& token) { return JwtToken(token).DecodePayload().IsExpired(); },
                      .reauthorize = Reauthorize},
          .view = std::move(view)};
}

}  // namespace net
