// The client of the party service: one stream, the local player, their room and auto matching. Main thread only.
//
// A request returns false if its preconditions fail, which is logged, or if the service refuses it. If the stream ends
// first, it throws Cancelled. Requests take effect even if their caller stops waiting.

#pragma once

#include <functional>
#include <optional>
#include <set>

#include "engine/task/task_owner.h"
#include "features/social/party/rules/auto_matching.h"
#include "features/social/party/rules/party_event.h"
#include "realtime/grpc/grpc_channel.h"
#include "realtime/grpc/streaming_hub.h"

namespace realtime {
class ConnectStreamingHub;
class PartyClient;
}  // namespace realtime

namespace social::party {

class PartySystem : protected engine::TaskOwner {
 public:
  enum class RoomState { Initial, Joined, Left, Disband, Kicked, Disconnected };
  using Outcome = engine::Task<bool>;

  PartySystem(std::string address, realtime::SessionToken session);  // "host:port"
  // For worlds without a party service: the player is alone, and all requests return false.
  PartySystem();
  ~PartySystem();
  PartySystem(const PartySystem&) = delete;

  void InitLocalPlayer(uint64_t id, const std::string& nickname);

  bool IsOffline() const { return address.empty(); }
  bool IsConnectedAndReady() const { return connection && !isConnecting; }
  bool IsInRoom() const { return currentRoom != nullptr; }
  bool IsLeader() const { return currentRoom && currentRoom->LocalPlayerIsLeader(); }
  bool IsAutoMatching() const { return matching.IsRunning() || IsInAutoMatchRoom(); }
  int PlayerCount() const { return currentRoom ? static_cast<int>(currentRoom->Players().size()) : 1; }
  bool ExistsRoomRequest(const std::string& roomId) const { return requestRoomIds.contains(roomId); }
  PartyPlayerPtr LocalPlayer() const { return localPlayer; }
  PartyRoomPtr CurrentRoom() const { return currentRoom; }  // null if the player is in no room
  const PartyEvent& EventListener() const { return events; }
  const AutoMatching& Matching() const { return matching; }

  // ---- the connection. It is closed whenever the player leaves a room, is kicked or sees it disbanded
  Outcome OpenStream();  // also resumes a room in which the service still keeps the player
  void Disconnect();
  engine::Task<> WaitForDisconnect() const;       // done at once if there is no stream
  Outcome WaitForReadyStateUntilShutdownAsync();  // returns false if the client itself disconnected
  void Dispose();                                 // later requests throw ObjectDisposed

  // ---- into a room
  // Works without a stream. Fails with a GrpcError.
  engine::Task<std::shared_ptr<const LumoParty::PartySearchResponse>> SearchRooms(uint32_t stageId, uint64_t guildId,
                                                                                  bool isGuildMemberOnly,
                                                                                  int32_t maxPlayerCount);
  // `isForRaid` sets PlayerProperty::IsForRaid. The requests to intrude and to rescue always set it.
  Outcome CreateRoomAsync(const std::string& roomId = {}, const CustomProperty& roomProperty = RoomProperty::Default(),
                          bool isForRaid = false);
  Outcome JoinRoomAsync(const std::string& roomId);
  Outcome IntrudeRoomAsync(const std::string& roomId);  // joins during the room's battle
  Outcome RescueRoomAsync(uint32_t raidId, const CustomProperty& roomProperty);
  // Returns true if the player has entered, or if the leader was asked.
  Outcome ApplyRoomAsync(const std::string& roomId);
  Outcome CancelRoomAsync(const std::string& roomId);

  // ---- in a room. Apart from leaving, the room changes only when the service announces it
  Outcome LeaveRoomAsync();
  Outcome TryLeaveAsync();  // returns true outside a room; a disconnected player leaves the room after reconnecting
  Outcome UpdatePlayerPropertyAsync();  // returns true if nothing has changed
  Outcome RaiseEventAsync(const LumoParty::RaiseEvent& event);
  engine::Task<int32_t> InviteAsync(const std::vector<uint64_t>& playerIds);  // returns the number of invited players

  // ---- for the leader
  Outcome AcceptRoomAsync(uint64_t playerId);
  Outcome RejectRoomAsync(uint64_t playerId);
  Outcome KickRoomAsync(uint64_t playerId);
  Outcome ChangeLeaderAsync(uint64_t playerId);
  Outcome DisbandRoomAsync();
  Outcome UpdateRoomPropertyAsync();  // returns true if nothing has changed

  // ---- alone, or for the leader
  Outcome AutoMatchingStartAsync(uint32_t stageId);
  Outcome AutoMatchingCancelAsync(uint32_t stageId);
  Outcome AutoMatchingCancelAllAsync();
  // For what matching would prevent. Returns false if a party has just been found.
  Outcome AutoMatchingEndAsync();
  Outcome AutoMatchingRoomBreakAsync();

 private:
  using Reply = engine::Task<realtime::PartyResponse>;
  using OnAccepted = std::function<void(const LumoParty::PartyResponse&)>;
  enum class Need { InRoom, NoRoom, Leader, LeaderOrAlone, NoMatching };

  // Defined in party_system.cpp.
  realtime::PartyClient& Client();
  Outcome Leave();
  bool IsInAutoMatchRoom() const { return currentRoom && currentRoom->Property().IsAutoMatch(); }
  Outcome Resume();
  void CloseStream(RoomState state = RoomState::Disconnected, const rx::Subject<rx::Unit>* event = nullptr);
  // `sent` are the local player's changes that the request contained.
  void OnJoinRoom(const LumoParty::Room& room, const CustomProperty& sent, bool isRejoin = false);
  void EndRoom(RoomState state, const rx::Subject<rx::Unit>& event);
  // If a caller stops waiting, the request continues.
  template <class T>
  engine::Task<T> Keep(engine::Task<T> task) {
    Run(task);
    return WaitFor(std::move(task));
  }
  template <class T>
  static engine::Task<T> WaitFor(engine::Task<T> kept) {
    co_return co_await kept;
  }

  // Defined in party_requests.cpp.
  bool CanRequest(std::string_view action, std::initializer_list<Need> needs, std::string_view detail = {}) const;
  const char* Unmet(Need need) const;
  Outcome Request(Reply reply, OnAccepted onAccepted = {});
  Outcome SendChanges(PropertyBase& property, Reply (realtime::ConnectStreamingHub::*send)(const CustomProperty&));
  Outcome JoinRoomAsyncCore(LumoParty::JoinType::Enum type, const std::string& roomId,
                            const CustomProperty* roomProperty = nullptr, uint32_t raidId = 0);
  Outcome StartMatching(uint32_t stageId);

  // Defined in party_receiver.cpp.
  void Receive(const LumoParty::PartyResponse& notice);
  void ReceiveForRoom(PartyRoom& room, const LumoParty::PartyResponse& notice);
  void OnRoomLeaderChanged(PartyRoom& room, uint64_t playerId);
  void OnRoomPropertyChanged(PartyRoom& room, const CustomProperty& changes);
  void OnPlayerJoined(PartyRoom& room, const LumoParty::Player& player);
  void OnPlayerLeft(PartyRoom& room, const LumoParty::Player& player);
  void OnPlayerPropertyChanged(PartyRoom& room, uint64_t playerId, const CustomProperty& changes);
  engine::Task<> OnRoomRequestAccepted(std::string roomId);
  engine::Task<> OnAutoMatchingSucceeded(LumoParty::AutoMatchingSuccess success);

  const std::string address;
  const realtime::SessionToken session;
  PartyEvent events;
  AutoMatching matching;
  PartyPlayerPtr localPlayer;
  PartyRoomPtr currentRoom;
  RoomState roomState = RoomState::Initial;
  std::set<std::string> requestRoomIds;
  bool isCutOff = false;   // disconnected from a room that the next connection may resume
  bool isLeaving = false;  // leaves that room instead of resuming it

  std::unique_ptr<realtime::PartyClient> client;
  std::unique_ptr<realtime::ConnectStreamingHub> connection;
  rx::SerialDisposable connectionWatch;
  engine::TaskSource<> connectionEnded;
  bool isConnecting = false;
  bool disposed = false;
};

}  // namespace social::party
