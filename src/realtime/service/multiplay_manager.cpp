/*
 * Connects the player to the realtime service and handles the errors that the battle server sends.
 * Connection attempts pass through WrapAutoReAuthentication(), which renews refused credentials,
 * and ConnectUntilSuccess() adds the notices and repeats for the player. Application errors arrive
 * as events, are offered to observers, shown, and then reported as done. State is kept in the
 * current RealtimeClient, so nearly all of these functions need one to exist.
 */
#include "realtime/service/multiplay_manager.h"

#include <algorithm>

#include "engine/device/cloud_services.h"
#include "engine/device/services.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "realtime/events/raise_event.h"
#include "realtime/service/authentication_provider.h"
#include "realtime/service/connect_patiently.h"
#include "realtime/service/connection.h"
#include "realtime/service/multiplay_app_error.h"
#include "realtime/service/multiplay_view.h"
#include "realtime/service/realtime_client.h"
#include "realtime/service/room_operations.h"
#include "schema/record.h"

namespace realtime {
namespace {

MultiplayView& View() { return *RealtimeClient::Current().Setup().view; }

engine::Task<bool> Succeeds(bool shouldReauth) {
  const auto result = co_await MultiplayManager::ConnectToMaster(shouldReauth);
  co_return result.isSuccess;
}

// Connects once. If another task is already connecting, renewing the credentials or leaving a room, it waits for that
// and uses the resulting connection.
engine::Task<ConnectionResult> Attempt(bool isFirst, bool shouldReauth) {
  const auto& client = RealtimeClient::Current();
  co_await engine::Until([&client] {
    return client.IsConnectedAndReady() || (client.State() == ClientState::Disconnected && !client.isRenewing);
  });
  // On the first run with `shouldReauth`, a ready connection doesn't count, because it must be
  // replaced by one with the new credentials. If that attempt is refused,
  // WrapAutoReAuthentication() renews and reconnects; the second run has isFirst false, finds the
  // client ready and returns success.
  const bool isConnected = !(isFirst && shouldReauth) && client.IsConnectedAndReady();
  if (isConnected) {
    engine::LogInfo("Re-authentication retry succeeded..");
    co_return ConnectionResult::Success();
  }
  const auto result = co_await Connection::ConnectToMaster(shouldReauth);
  // The session may have ended since the login. The caller renews it.
  if (IsAuthenticationFailure(result.cause)) throw MultiplayAuthenticationException(result.cause);
  co_return result;
}

engine::Task<bool> LeaveCrowd() {
  co_await MultiplayManager::Disconnect();
  View().ShowMaxCcuReached();
  co_return true;
}

// Chooses the notice for an error's severity.
ErrorNotice NoticeOf(const MultiplayAppError& error) {
  constexpr int64_t notifyOnly = 3, notifyAndBreakImmediately = 8;
  // Levels other than 3 and 8 count as Panic, unknown ones too. The countdown matters only for
  // level 3: with it the notice is NotifyWithCountdown, without it NotifyOnly.
  if (error.proto.level() == notifyAndBreakImmediately) return ErrorNotice::NotifyAndBreak;
  if (error.proto.level() != notifyOnly) return ErrorNotice::Panic;
  return error.isCountdown ? ErrorNotice::NotifyWithCountdown : ErrorNotice::NotifyOnly;
}

// Takes a copy, since the task goes on after the event handler has returned. On Panic the room is
// left before the notice appears; onApplicationError follows for every severity, once ShowError()
// has finished.
engine::Task<> Show(MultiplayAppError error) {
  const auto notice = NoticeOf(error);
  if (notice == ErrorNotice::Panic && MultiplayManager::InParty()) {
    co_await RoomLeave::Leave(false);
  }
  co_await View().ShowError(error.proto, notice);
  RealtimeClient::Current().errorEvent.onApplicationError.OnNext({});
}

void HandleApplicationError(const RaiseEventResult& event) {
  const auto bytes = event.Cast<std::vector<uint8_t>>();
  const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
  const auto error = std::make_shared<MultiplayAppError>(MultiplayAppError{*schema::Decode<pcommon::Error>(text)});
  // Observers receive the shared object before Show() copies it, so they can still change it.
  // Decoding leaves isCountdown false; this is where it can be set.
  RealtimeClient::Current().errorEvent.willApplicationError.OnNext(error);
  Show(*error).Forget();
}

}  // namespace

bool MultiplayManager::InParty() { return RealtimeClient::Current().InRoom(); }

engine::Task<> MultiplayManager::InitialConnect(uint64_t playerId, const std::string& session) {
  if (!AuthenticationProvider::ShouldResetAuth(playerId, session) && RealtimeClient::Current().IsConnectedAndReady()) {
    engine::LogInfo("Already connected to master.");
    // Keeps the open connection and only stores the token for later ones. Stored values are sure
    // to exist here, as ShouldResetAuth() returns true without them.
    AuthenticationProvider::UpdateAuthValues(playerId, session);
    return engine::Finished();
  }
  AuthenticationProvider::SetAuthValues(playerId, session);
  // The first connection has no predecessor to close. Later ones go through ReauthConnect(), which
  // disconnects first, so that the service sees the new credentials.
  return ConnectUntilSuccess(!RealtimeClient::Current().isInitialConnect);
}

engine::Task<bool> MultiplayManager::DemoConnect() {
  const auto& login = RealtimeClient::Current().Setup().session;
  const auto playerId = login.playerId();
  const auto session = login.token();
  if (playerId == 0 || session.empty()) {
    throw engine::InvalidOperation(engine::Format("PlayerID or Session not setup. playerId:{0}, session:{1}", playerId,
                                                  session.empty() ? "none" : "set"));
  }
  if (!AuthenticationProvider::ShouldResetAuth(playerId, session) && RealtimeClient::Current().IsConnectedAndReady()) {
    engine::LogInfo("[Demo]Already connected to master.");
    AuthenticationProvider::UpdateAuthValues(playerId, session);
    return engine::Finished(true);
  }
  AuthenticationProvider::SetAuthValues(playerId, session);
  // Tries once and shows no notice, unlike InitialConnect(); a failure is returned as false.
  return Succeeds(!RealtimeClient::Current().isInitialConnect);
}

engine::Task<ConnectionResult> MultiplayManager::ConnectToMaster(bool shouldReauth) {
  // Shared, because the operation is copied into a std::function and must remember across runs
  // whether it has run: the exchange yields true for the first call and false afterwards.
  const auto isFirst = std::make_shared<bool>(true);
  return AuthenticationProvider::WrapAutoReAuthentication<ConnectionResult>(
      [=] { return Attempt(std::exchange(*isFirst, false), shouldReauth); },
      ConnectionResult::Fail(DisconnectCause::None));
}

engine::Task<> MultiplayManager::ConnectUntilSuccess(bool shouldReauth) {
  const auto connecting =
      ConnectPatiently(RealtimeClient::Current().Setup().view, ExternalErrorCode::FailedConnectMultiplay(),
                       [shouldReauth] { return Succeeds(shouldReauth); });
  const bool isConnected = co_await connecting;
  // AutoReconnect::Repair() catches this and shows that the retries are used up.
  if (!isConnected) throw OverRetryException();
}

engine::Task<> MultiplayManager::Disconnect() { return Connection::Disconnect(); }

engine::Task<bool> MultiplayManager::TryDisconnectIfMaxCcuReached(int32_t most) {
  // A limit below 1 means that there is none, and then the connection isn't checked either.
  if (most < 1) return engine::Finished(false);
  if (!RealtimeClient::Current().IsConnectedAndReady()) throw engine::InvalidOperation("Is not connected.");
  if (RealtimeClient::Current().InRoom()) {
    throw engine::InvalidOperation(
        engine::Format("Is not connect master server {0}.", engine::EnumName(RealtimeClient::Current().State())));
  }
  // The limit itself counts as reached: with `most` 100, the client stays at 99 players and
  // disconnects at 100.
  if (RealtimeClient::Current().PlayerCountOnMaster() < most) return engine::Finished(false);
  engine::AppServices().analytics->LogEvent("multiplay_max_ccu_reached");
  return LeaveCrowd();
}

void MultiplayManager::UseTcpProtocol() { Connection::ChangeProtocol(TransportProtocol::Tcp); }
void MultiplayManager::SetDisconnectTimeoutDefault(int32_t milliseconds) {
  RealtimeClient::Current().disconnectTimeout = milliseconds;
}
void MultiplayManager::ResetDisconnectTimeout() {
  if (!RealtimeClient::Exists()) return;  // the client was closed during a battle
  RealtimeClient::Current().disconnectTimeout = RealtimeClient::DefaultDisconnectTimeout;
}

void MultiplayManager::StartHandleApplicationError() {
  auto& client = RealtimeClient::Current();
  // Both subscriptions last until StopHandleApplicationError(). Starting twice without stopping
  // would show each error twice.
  client.untilReset << RaiseEvent::ObserveEventWithCode(EvCode::AppError).Subscribe(&HandleApplicationError)
                    << client.connectionEvent.disconnected.Subscribe([](DisconnectCause cause) {
                         if (cause == DisconnectCause::TakenOver) View().ShowTakenOver();
                       });
}
// Empties the whole collection, including whatever else was added to untilReset.
void MultiplayManager::StopHandleApplicationError() { RealtimeClient::Current().untilReset.Clear(); }

rx::Observable<std::shared_ptr<MultiplayAppError>> MultiplayManager::ObserveWillApplicationError() {
  return RealtimeClient::Current().errorEvent.willApplicationError;
}
rx::Observable<rx::Unit> MultiplayManager::ObserveApplicationError() {
  return RealtimeClient::Current().errorEvent.onApplicationError;
}

rx::Observable<RoomResult> MultiplayManager::ObserveApplicationErrorAndLeave() {
  // Checked anew for each error, as Show() has already left the room after a Panic.
  const auto leave = [] { return InParty() ? RoomLeave::Leave(false) : engine::Finished(RoomResult::Success()); };
  return ObserveApplicationError().SelectMany([leave](rx::Unit) { return engine::FromTask<RoomResult>(leave); });
}

const Player* MultiplayManager::FindPlayer(uint64_t playerId) {
  if (!InParty()) return nullptr;
  const auto& players = RealtimeClient::Current().CurrentRoom()->players;
  // User ids are decimal text here, so player 42 is found as "42". The result points into the
  // room's own list: don't keep it beyond a change of players or room.
  const auto found = std::ranges::find(players, std::to_string(playerId), &Player::userId);
  return found == players.end() ? nullptr : &*found;
}

bool MultiplayManager::Kick(const Player* member) {
  // Returns false without sending anything if `member` is null or the client is in no room.
  return member && InParty() && RaiseEvent::SendSelf(EvCode::Kick, member->actorNr);
}

}  // namespace realtime
