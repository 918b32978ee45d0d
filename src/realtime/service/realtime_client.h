// The client side of the realtime service: the connection, the current room and its events. Use it on the main thread;
// received messages are emitted once a frame, never inside a call.

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/rx/subject.h"
#include "engine/task/task.h"
#include "realtime/events/raise_event_result.h"
#include "realtime/service/link.h"
#include "realtime/service/protocol.h"
#include "realtime/service/results.h"

namespace realtime {

class MultiplayView;
struct MultiplayAppError;

// A stream of notices, which completes when the client is destroyed.
template <class T>
struct Notices : engine::rx::Subject<T> {
  ~Notices() { this->OnCompleted(); }
};

struct ConnectionEvent {
  Notices<rx::Unit> connectedToMultiplay;
  Notices<rx::Unit> connectedToMaster;  // rooms can be entered; emitted again after each room
  Notices<DisconnectCause> disconnected;
  Notices<std::string> customAuthenticationFailed;
};

struct LobbyEvent {
  Notices<rx::Unit> joinedLobby;
  Notices<std::vector<RoomInfo>> receivedRoomListUpdate;
  Notices<rx::Unit> leftLobby;
};

struct PlayerPropertyResult {
  Player targetPlayer;
  Table changedProps;
};

struct RoomEvent {
  Notices<rx::Unit> createdRoom;
  Notices<CodeAndMsg> createRoomFailed;
  Notices<rx::Unit> joinedRoom;  // also after creating a room
  Notices<CodeAndMsg> joinRoomFailed;
  Notices<CodeAndMsg> randomJoinFailed;
  Notices<rx::Unit> leftRoom;
  Notices<Table> roomPropertiesUpdate;
  Notices<PlayerPropertyResult> playerPropertiesUpdate;
  Notices<Player> masterClientSwitched;
  Notices<Player> playerEnteredRoom;
  Notices<Player> playerLeftRoom;
};

struct ErrorEvent {
  Notices<std::shared_ptr<MultiplayAppError>> willApplicationError;
  Notices<rx::Unit> onApplicationError;
};

enum class ClientState : uint8_t { Disconnected, Connecting, Authenticating, Ready, Entering, InRoom, Leaving };

// The player's login at the game server, which the realtime service accepts.
struct GameSession {
  std::function<uint64_t()> playerId;
  std::function<std::string()> token;
  std::function<bool(const std::string& token)> isExpired;
  // Logs in again and returns the new token; empty if the server sent none.
  std::function<engine::Task<std::string>()> reauthorize;
};

class RealtimeClient {
 public:
  struct Settings {
    OpenLink openLink;
    std::function<std::string()> masterServer;  // the host name, requested for each connection
    std::string applicationId;
    std::string applicationVersion;
    GameSession session;
    std::shared_ptr<MultiplayView> view;
  };

  explicit RealtimeClient(Settings settings);
  ~RealtimeClient();
  RealtimeClient(const RealtimeClient&) = delete;
  RealtimeClient& operator=(const RealtimeClient&) = delete;

  // The client of this process: the oldest existing one. Tests create others as further players.
  static RealtimeClient& Current();
  static bool Exists();

  const Settings& Setup() const { return settings; }

  // ---- the connection. Each request answers whether it could be made.
  ClientState State() const { return state; }
  bool IsConnected() const { return state > ClientState::Connecting; }
  bool IsConnectedAndReady() const { return state == ClientState::Ready || state == ClientState::InRoom; }
  bool IsDisconnecting() const { return isDisconnecting; }  // true if the client itself ends the connection
  bool ConnectToMaster();
  void Disconnect();

  TransportProtocol protocol = TransportProtocol::Udp;
  // The next connection must be an initial one, with new credentials.
  bool isInitialConnect = true;
  // The credentials are being renewed; the old ones would be refused.
  bool isRenewing = false;

  // The credentials, sent at each connection.
  const std::optional<std::string>& Credential() const { return credential; }
  void SetCredential(std::optional<std::string> bytes) { credential = std::move(bytes); }

  // Milliseconds without a message from the service after which the connection counts as lost.
  static constexpr int32_t DefaultDisconnectTimeout = 10'000;
  int32_t disconnectTimeout = DefaultDisconnectTimeout;

  int32_t ServerTimestamp() const;  // milliseconds, equal for all players; wraps around but never steps back
  int32_t PlayerCountOnMaster() const { return playerCount; }
  // The duration in milliseconds of the last ping, on this connection or the previous one; none before the first ping.
  std::optional<double> RoundTripTime() const { return roundTripTime; }

  // ---- the lobby
  bool InLobby() const { return isInLobby; }
  bool VisitLobby(bool enter);

  // ---- the room
  bool InRoom() const { return state == ClientState::InRoom; }
  // The room is still set while its loss is reported.
  const Room* CurrentRoom() const { return room ? &*room : nullptr; }
  const Player& LocalPlayer() const { return localPlayer; }
  bool IsMasterClient() const { return InRoom() && room->masterClientId == localPlayer.actorNr; }
  bool CreateRoom(const std::string& name, const RoomOptions& options, bool joinIfExists);
  bool JoinRoom(const std::string& name, bool rejoin);
  bool JoinRandomRoom(const Table& expectedProperties);
  bool LeaveRoom(bool becomeInactive);
  bool RemovePlayer(int32_t actorNr);

  // Properties that are set outside a room are sent when the client enters the next one. A null value removes a
  // property.
  void SetLocalProperties(const Table& changes);
  bool SetRoomProperties(const Table& changes);
  // Changes the open and visible flags, the properties and the list of lobby properties. The other options are fixed.
  bool SetRoomOptions(const RoomOptions& options);

  bool RaiseEvent(EvCode code, Content content, protocol::Receivers receivers, std::vector<int32_t> targetActors = {});

  ConnectionEvent connectionEvent;
  LobbyEvent lobbyEvent;
  RoomEvent roomEvent;
  Notices<RaiseEventResult> events;  // without the service's internal events
  ErrorEvent errorEvent;

  rx::CompositeDisposable untilReset;

 private:
  void Pump();
  DisconnectCause Listen();
  DisconnectCause Goodbye(const protocol::Goodbye& notice);
  void Send(const protocol::Request& request);
  bool Enter(const protocol::Request& request);
  void End(DisconnectCause cause);
  bool IsForged(const protocol::EventRaised& event) const;

  void On(const protocol::Clock& notice);
  void On(const protocol::Ready&);
  void On(const protocol::Goodbye&) {}  // the connection ends after it
  void On(const protocol::EnteredRoom& notice);
  void On(const protocol::EnteringFailed& notice);
  void On(const protocol::LeftRoom&);
  void On(const protocol::LobbyVisited& notice);
  void On(const protocol::RoomList& notice);
  void On(const protocol::PropertiesChanged& notice);
  void On(const protocol::PlayerEntered& notice);
  void On(const protocol::PlayerLeft& notice);
  void On(const protocol::MasterClientSwitched& notice);
  void On(const protocol::EventRaised& notice);
  void On(const protocol::RoomAccessChanged& notice);
  void TellRefusal(const protocol::EnteringFailed& notice);

  Settings settings;
  ClientState state = ClientState::Disconnected;
  std::unique_ptr<Link> link;
  bool isDisconnecting = false;
  std::optional<std::string> credential;
  bool isInLobby = false;
  std::optional<Room> room;
  Player localPlayer;
  Table changesOnTheWay;                            // changed between the request to enter a room and its answer
  std::optional<protocol::EnteringFailed> refusal;  // kept until the service is ready for the next request
  int32_t timestamp = 0;
  double timestampAt = 0;
  // Lower limit after a correction of the clock; none before the first clock message.
  std::optional<int32_t> timestampFloor;
  int32_t playerCount = 0;
  double heardAt = 0;
  double pingAt = 0;
  std::optional<double> askedAt;  // time of the ping without an answer
  std::optional<double> roundTripTime;
  engine::rx::Disposable pump;
};

}  // namespace realtime
