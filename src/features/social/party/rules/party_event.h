// Everything that the party system learns, as streams. They are raised on the main thread and replay nothing.

#pragma once

#include "engine/rx/subject.h"
#include "features/social/party/rules/party_room.h"
#include "streaming/party.pb.h"

namespace social::party {

// The codes of what members raise to their room.
enum class PartyEvCode : int32_t { GatherLobby = 1, Chat, LeaderHopeApply, LeaderHopeReject };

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
  bool isRejoin = false;  // resumed by a new connection
};

class PartyEvent {
 public:
  using Signal = rx::Observable<rx::Unit>;
  using Players = rx::Observable<PartyPlayerPtr>;

  Signal ObserveConnected() const { return connected; }
  rx::Observable<bool> ObserveDisconnected() const { return disconnected; }  // true: disposed, so for good
  Signal ObserveDisconnectedAsUnit() const;                                  // only those that are not
  Signal ObserveKill() const { return kill; }

  // The local player's membership.
  rx::Observable<JoinRoomEvent> ObserveJoinRoom() const { return joinRoom; }
  Signal ObserveLeftRoom() const { return leftRoom; }
  Signal ObservePlayerKicked() const { return playerKicked; }
  Signal ObserveDisbandRoom() const { return disbandRoom; }
  Signal ObserveLeftRoomAny() const;  // any of these three
  Signal ObserveJoinOrLeave() const;  // also a join or a disconnection

  // One change raises the delta, the property, then the stage.
  rx::Observable<CustomProperty> ObserveRoomPropertyChangedDelta() const { return roomPropertyChangedDelta; }
  rx::Observable<RoomProperty> ObserveRoomPropertyChanged() const { return roomPropertyChanged; }
  rx::Observable<uint32_t> ObserveSelectedStageChanged() const { return selectedStageChanged; }
  Players ObserveRoomLeaderChanged() const { return roomLeaderChanged; }

  Players ObserveRoomRequestApplied() const { return roomRequestApplied; }  // for the leader; not yet a member
  // The room's id; an accepted room has been joined by then.
  rx::Observable<std::string> ObserveRoomRequestAccepted() const { return roomRequestAccepted; }
  rx::Observable<std::string> ObserveRoomRequestRejected() const { return roomRequestRejected; }

  Players ObservePlayerJoined() const { return playerJoined; }
  Players ObservePlayerLeft() const { return playerLeft; }
  // A property change comes before each of online, offline and ready.
  rx::Observable<CustomProperty> ObservePlayerPropertyChangedDelta() const { return playerPropertyChangedDelta; }
  Players ObservePlayerPropertyChanged() const { return playerPropertyChanged; }
  Players ObservePlayerOnline() const { return playerOnline; }
  Players ObservePlayerOffline() const { return playerOffline; }
  Players ObservePlayerReadyChanged() const { return playerReadyChanged; }

  rx::Observable<LumoParty::AutoMatchingInfo> ObserveAutoMatchingStarted() const { return autoMatchingStarted; }
  rx::Observable<uint32_t> ObserveAutoMatchingCanceled() const { return autoMatchingCanceled; }  // the stage
  Signal ObserveAutoMatchingAllCanceled() const { return autoMatchingAllCanceled; }
  rx::Observable<LumoParty::AutoMatchingSuccess> ObserveAutoMatchingSucceeded() const { return autoMatchingSucceeded; }
  Signal ObserveAutoMatching() const;  // any of these four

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
