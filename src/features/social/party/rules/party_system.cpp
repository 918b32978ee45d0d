#include "features/social/party/rules/party_system.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "engine/text/blank.h"
#include "engine/text/format.h"
#include "features/social/party/rules/party_log.h"
#include "realtime/grpc/connect_streaming_hub.h"
#include "realtime/grpc/party_client.h"

namespace social::party {

PartySystem::PartySystem(std::string serviceAddress, realtime::SessionToken session)
    : address(std::move(serviceAddress)), session(std::move(session)) {
  if (engine::IsBlank(address)) throw engine::ArgumentError("Address is empty.", "address");
}

PartySystem::PartySystem() : localPlayer(std::make_shared<PartyPlayer>(0, "")) {}

PartySystem::~PartySystem() {
  disposed = true;
  subscriptions.Dispose();
  Disconnect();
}

void PartySystem::InitLocalPlayer(uint64_t id, const std::string& nickname) {
  if (currentRoom) throw engine::InvalidOperation("Already in room.");
  if (localPlayer && localPlayer->Id() == id) return engine::LogWarning("LocalPlayer already initialized.");
  localPlayer = std::make_shared<PartyPlayer>(id, nickname);
  localPlayer->Property().Initialize();
}

realtime::PartyClient& PartySystem::Client() {
  if (!client) client = std::make_unique<realtime::PartyClient>(address, session);
  return *client;
}

PartySystem::Outcome PartySystem::OpenStream() {
  if (IsOffline()) return engine::Finished(false);
  if (disposed) throw engine::ObjectDisposed("PartySystem");
  if (localPlayer && !connection) return Keep(Resume());
  engine::LogError(!localPlayer ? "Local player has not been initialized."
                                : engine::Format("Invalid operation. IsConnected:{0} IsConnecting:{1}.",
                                                 IsConnectedAndReady(), isConnecting));
  return engine::Finished(false);
}

PartySystem::Outcome PartySystem::Resume() {
  isConnecting = true;
  connectionEnded = {};
  connection = Client().CreateConnectStream([this](const realtime::PartyResponse& notice) { Receive(*notice); });
  connectionWatch = connection->WaitForDisconnected().OnDone([this] { CloseStream(); });

  const auto ended = WaitForDisconnect();
  const auto changes = localPlayer->Property().GetDeltaCustomProperty();
  realtime::PartyResponse reply;
  try {
    auto resumed = co_await connection->ResumeRoomAsync(localPlayer->Id(), changes);
    if (isLeaving && resumed && resumed->has_join_room()) resumed = co_await connection->LeaveRoomAsync();
    reply = resumed;
  } catch (const engine::Cancelled&) {
    // The stream has ended; the code that watches it closes it.
  }
  if (!reply) {
    co_await ended;
    co_return false;
  }
  if (const auto& error = reply->error(); reply->has_error() && error.code() != LumoParty::ErrorCode::NotInRoom) {
    engine::LogError(engine::Format("code:{0} message:{1}", static_cast<int>(error.code()), error.message()));
    CloseStream();
    co_return false;
  }
  isConnecting = false;
  events.connected.OnNext({});
  if (reply->has_join_room())
    OnJoinRoom(reply->join_room(), changes, true);
  else if (std::exchange(isCutOff, false))  // the room has ended during the disconnection, or the player has left it
    (std::exchange(isLeaving, false) ? events.leftRoom : events.disbandRoom).OnNext({});
  co_return true;
}

void PartySystem::Disconnect() {
  client.reset();
  CloseStream();
}

// Updates the state before it emits events, because observers and waiting requests may reconnect at once.
void PartySystem::CloseStream(RoomState state, const rx::Subject<rx::Unit>* event) {
  if (!connection) return;
  const auto closed = std::move(connection);
  const auto ended = connectionEnded;
  connectionWatch = rx::Disposable();
  isConnecting = false;
  requestRoomIds.clear();
  roomState = state;
  isCutOff = state == RoomState::Disconnected && (isCutOff || currentRoom);
  localPlayer->Property().SetIsAutoMatch(false);
  localPlayer->Property().ClearServerProperties();  // the next join must send all keys
  currentRoom = nullptr;
  matching.Clear();

  closed->Close();
  PartyLog::Debug("Disconnected party.");
  // A failing observer must not prevent the reconnection.
  if (event) engine::RunContained([event] { event->OnNext({}); });
  engine::RunContained([this] { events.disconnected.OnNext(disposed); });
  ended.SetResult();
}

engine::Task<> PartySystem::WaitForDisconnect() const {
  return connection ? connectionEnded.GetTask() : engine::Finished();
}

PartySystem::Outcome PartySystem::WaitForReadyStateUntilShutdownAsync() {
  return client ? client->Channel().WaitForReadyStateUntilShutdownAsync() : engine::Finished(false);
}

void PartySystem::Dispose() {
  disposed = true;
  Disconnect();
}

void PartySystem::OnJoinRoom(const LumoParty::Room& room, const CustomProperty& sent, bool isRejoin) {
  localPlayer->Property().Sent(sent);
  currentRoom = std::make_shared<PartyRoom>(room, localPlayer);
  isCutOff = false;
  roomState = RoomState::Joined;
  requestRoomIds.clear();
  Run(UpdatePlayerPropertyAsync());  // sends changes made since the request
  events.joinRoom.OnNext({currentRoom, isRejoin});
}

void PartySystem::EndRoom(RoomState state, const rx::Subject<rx::Unit>& event) {
  client.reset();
  CloseStream(state, &event);
}

}  // namespace social::party
