// The events of the party system. They are emitted on the main thread and not replayed.

#pragma once

#include "engine/rx/subject.h"
#include "features/social/party/rules/party_room.h"
#include "streaming/party.pb.h"

namespace social::party {

// The codes of events between members of a room.
enum class PartyEvCode : int32_t { GatherLobby = 1, Chat, LeaderHopeApply, LeaderHopeReject };
// Whether only the leader may raise such an event.
constexpr bool IsForLeader(PartyEvCode code) {
  return code == PartyEvCode::GatherLobby || code == PartyEvCode::LeaderHopeReject;
}

struct RaiseEventFactory {
  static LumoParty::RaiseEvent Create(LumoParty::ReceiverGroup::Enum group, PartyEvCode code);
  static LumoParty::RaiseEvent ForOthers(PartyEvCode code) { return Create(LumoParty::ReceiverGroup::Others, code); }
  static LumoParty::RaiseEvent ForAll(PartyEvCode code) { return Create(LumoParty::ReceiverGroup::All, code); }
};

struct RaiseEventResult {
  uint64_t playerId = 0;  // the sender
  LumoParty::RaiseEvent content;
};

struct JoinRoomEvent {
  PartyRoomPtr room;
  bool isRejoin = false;  // the room was resumed by a new connection
};

class PartyEvent {
 public:
  using Signal = rx::Observable<rx::Unit>;
  using Players = rx::Observable<PartyPlayerPtr>;

  Signal ObserveConnected() const { return connected; }
  // True if the party system was disposed and won't reconnect.
  rx::Observable<bool> ObserveDisconnected() const { return disconnected; }
  Signal ObserveDisconnectedAsUnit() const;  // only disconnections after which the client reconnects
  Signal ObserveKill() const { return kill; }

  // Events about the local player's membership.
  rx::Observable<JoinRoomEvent> ObserveJoinRoom() const { return joinRoom; }
  Signal ObserveLeftRoom() const { return leftRoom; }
  Signal ObservePlayerKicked() const { return playerKicked; }
  Signal ObserveDisbandRoom() const { return disbandRoom; }
  Signal ObserveLeftRoomAny() const;  // emits for any of the three events above
  Signal ObserveJoinOrLeave() const;  // also emits for a join or a disconnection

  // A change of the room emits the delta first, then the property, then the stage.
  rx::Observable<CustomProperty> ObserveRoomPropertyChangedDelta() const { return roomPropertyChangedDelta; }
  rx::Observable<RoomProperty> ObserveRoomPropertyChanged() const { return roomPropertyChanged; }
  rx::Observable<uint32_t> ObserveSelectedStageChanged() const { return selectedStageChanged; }
  Players ObserveRoomLeaderChanged() const { return roomLeaderChanged; }

  // For the leader; the player isn't a member yet.
  Players ObserveRoomRequestApplied() const { return roomRequestApplied; }
  // Emits the room's id. The player has already joined the room.
  rx::Observable<std::string> ObserveRoomRequestAccepted() const { return roomRequestAccepted; }
  rx::Observable<std::string> ObserveRoomRequestRejected() const { return roomRequestRejected; }

  Players ObservePlayerJoined() const { return playerJoined; }
  Players ObservePlayerLeft() const { return playerLeft; }
  // A property change is emitted before an online, offline or ready event.
  rx::Observable<CustomProperty> ObservePlayerPropertyChangedDelta() const { return playerPropertyChangedDelta; }
  Players ObservePlayerPropertyChanged() const { return playerPropertyChanged; }
  Players ObservePlayerOnline() const { return playerOnline; }
  Players ObservePlayerOffline() const { return playerOffline; }
  Players ObservePlayerReadyChanged() const { return playerReadyChanged; }

  rx::Observable<LumoParty::AutoMatchingInfo> ObserveAutoMatchingStarted() const { return autoMatchingStarted; }
  rx::Observable<uint32_t> ObserveAutoMatchingCanceled() const { return autoMatchingCanceled; }  // emits the stage's id
  Signal ObserveAutoMatchingAllCanceled() const { return autoMatchingAllCanceled; }
  rx::Observable<LumoParty::AutoMatchingSuccess> ObserveAutoMatchingSucceeded() const { return autoMatchingSucceeded; }
  Signal ObserveAutoMatching() const;  // emits for any of the four events above

  rx::Observable<RaiseEventResult> ObserveRaiseEvent() const { return raiseEvent; }

 private:
  friend class PartySystem;

  rx::Subject<rx::Unit> connected, kill, leftRoom, disbandRoom, playerKicked, autoMatchingAllCanceled;
  rx::Subject<bool> disconnected;
  rx::Subject<JoinRoomEvent> joinRoom;
  rx::Subject<RoomProperty> roomPropertyChanged;
  rx::Subject<CustomProperty> roomPropertyChangedDelta, playerPropertyChangedDelta;
  rx::Subject<uint32_t> selectedStageChanged, autoMatchingCanceled;
  rx::Subject<std::string> roomRequestAccepted, roomRequestRejected;
  rx::Subject<PartyPlayerPtr> roomLeaderChanged, roomRequestApplied, playerJoined, playerOnline, playerOffline,
      playerLeft, playerPropertyChanged, playerReadyChanged;
  rx::Subject<LumoParty::AutoMatchingInfo> autoMatchingStarted;
  rx::Subject<LumoParty::AutoMatchingSuccess> autoMatchingSucceeded;
  rx::Subject<RaiseEventResult> raiseEvent;
};

}  // namespace social::party
