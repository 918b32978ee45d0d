/*
 * Builds, stores and renews the credentials that the client presents to the realtime service.
 * Player id and session token are encoded into one record, which the client holds; the two setters
 * replace it and LastAuthenticate() decodes it. WrapAutoReAuthentication() runs an operation and,
 * on a MultiplayAuthenticationException, gets a usable token, stores it, reconnects and runs the
 * operation again. Meanwhile the client's isRenewing flag makes other connection attempts wait.
 */
#include "realtime/service/authentication_provider.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "proto/account.pb.h"
#include "realtime/service/connection.h"
#include "realtime/service/realtime_client.h"
#include "schema/record.h"

namespace realtime {
namespace {

// The session token is a credential: keep it out of errors and logs.
std::string Credential(uint64_t playerId, const std::string& session) {
  if (playerId == 0 || session.empty()) {
    throw engine::ArgumentError(
        engine::Format("Invalid auth values playerId:{0} session:{1}", playerId, session.empty() ? "none" : "set"),
        playerId == 0 ? "playerId" : "session");
  }
  proto::MultiplayAuthenticate record;
  record.set_player_id(playerId);
  record.set_session(session);
  return schema::Encode(record);
}

// Gets a new session token, from the API or by a new login: the old one may have been replaced before it expired, such
// as by a login on another device. Returns false if the login was given up.
engine::Task<bool> Renew(proto::MultiplayAuthenticate refused) {
  const auto& session = RealtimeClient::Current().Setup().session;
  std::string token = session.token();
  // A token that differs from the refused one and hasn't expired is used without a new login. For
  // example, if A was refused and the session now holds B, only the stored credentials change; if
  // it still holds A, the login runs.
  if (token.empty() || token == refused.session() || session.isExpired(token)) {
    engine::LogInfo("Session is expired.");
    try {
      token = co_await session.reauthorize();
    } catch (const engine::Error& error) {
      engine::LogWarning(engine::Format("The login for the realtime service failed: {0}", error.what()));
      co_return false;
    }
  }
  const uint64_t playerId = refused.player_id();
  // Checked after the login, which may have ended with another account: its token must not be
  // stored under the old player's id.
  if (session.playerId() != playerId)
    throw engine::InvalidOperation(engine::Format("Player id changed {0} > {1}", playerId, session.playerId()));
  if (token.empty()) throw engine::InvalidOperation("Authorize result is null.");
  AuthenticationProvider::SetAuthValues(playerId, token);
  co_return true;
}

engine::Task<bool> Reauthenticate(DisconnectCause cause) {
  engine::LogInfo(engine::Format("Start re-authentication {0}.", engine::EnumName(cause)));
  if (cause == DisconnectCause::InvalidAuthentication) engine::LogError("InvalidAuthentication");
  RealtimeClient::Current().isRenewing = true;
  // Clears the flag on every way out, also after an exception. If it stayed set, Attempt() in
  // multiplay_manager.cpp would go on waiting while the client is disconnected.
  const rx::Guard renewing([] {
    if (RealtimeClient::Exists()) RealtimeClient::Current().isRenewing = false;  // it may be destroyed first
  });
  const bool isRenewed = co_await Renew(AuthenticationProvider::LastAuthenticate());
  if (!isRenewed) co_return false;

  const auto& client = RealtimeClient::Current();
  if (client.IsConnected()) {
    throw engine::InvalidOperation(engine::Format("The client is connected already. connected:{0}, ready:{1}",
                                                  client.IsConnected(), client.IsConnectedAndReady()));
  }
  // Calls Connection directly, since MultiplayManager::ConnectToMaster() would wait for isRenewing
  // to be cleared, which this task does only when it ends.
  const auto result = co_await Connection::ConnectToMaster(true);
  if (!result.isSuccess)
    engine::LogInfo(engine::Format("Failed to connect. cause:{0}.", engine::EnumName(result.cause)));
  co_return result.isSuccess;
}

}  // namespace

void AuthenticationProvider::SetAuthValues(uint64_t playerId, const std::string& session) {
  RealtimeClient::Current().SetCredential(Credential(playerId, session));
}

void AuthenticationProvider::UpdateAuthValues(uint64_t playerId, const std::string& session) {
  auto credential = Credential(playerId, session);
  auto& client = RealtimeClient::Current();
  if (!client.Credential()) throw engine::InvalidOperation("The realtime client holds no authentication values.");
  client.SetCredential(std::move(credential));
}

proto::MultiplayAuthenticate AuthenticationProvider::LastAuthenticate() {
  const auto& credential = RealtimeClient::Current().Credential();
  if (!credential) throw engine::InvalidOperation("Not yet authenticated. There are no authentication values.");
  return *schema::Decode<proto::MultiplayAuthenticate>(*credential);
}

bool AuthenticationProvider::CheckExpired(const proto::MultiplayAuthenticate& last) {
  return RealtimeClient::Current().Setup().session.isExpired(last.session());
}

bool AuthenticationProvider::ShouldResetAuth(uint64_t playerId, const std::string& session) {
  if (!RealtimeClient::Current().Credential()) return true;
  const auto last = LastAuthenticate();
  if (last.player_id() != playerId) {
    engine::LogInfo(engine::Format("UserID changed {0} -> {1}", last.player_id(), playerId));
    return true;
  }
  // An unchanged token needs no reset, even if it has expired. A new token needs one only if the
  // stored one has expired: with A stored and B passed, the result is true once A is out of date.
  if (last.session() == session || !CheckExpired(last)) return false;
  engine::LogInfo("Session expired.");
  return true;
}

template <class R>
engine::Task<R> AuthenticationProvider::WrapAutoReAuthentication(std::function<engine::Task<R>()> operation,
                                                                 R failValue) {
  for (int runs = 0; runs < 2; ++runs) {
    // Kept outside the handler, because a coroutine can't use co_await inside a catch block.
    DisconnectCause refusal{};
    try {
      // Must start a new task on each call, as it runs a second time after a successful renewal.
      // Exceptions of other types pass through to the caller.
      co_return co_await operation();
    } catch (const MultiplayAuthenticationException& exception) {
      refusal = exception.cause;
    }
    const bool again = co_await Reauthenticate(refusal);
    if (!again) co_return failValue;
  }
  throw engine::InvalidOperation("Authentication faield.");
}

// The template's body is in this file, so other files can link only against the result types
// instantiated here. A further type needs its own line.
template engine::Task<ConnectionResult> AuthenticationProvider::WrapAutoReAuthentication(
    std::function<engine::Task<ConnectionResult>()>, ConnectionResult);
template engine::Task<RoomResult> AuthenticationProvider::WrapAutoReAuthentication(
    std::function<engine::Task<RoomResult>()>, RoomResult);

}  // namespace realtime
