// The messages between a client and the realtime service: one record in each frame, in the format of MessageProtocol.

#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

#include "realtime/events/content.h"
#include "realtime/service/disconnect_cause.h"
#include "realtime/service/room.h"

namespace realtime::protocol {

// ---- from the client

struct Ping {};  // answered by Clock

struct Authenticate {
  std::string applicationId;
  std::string applicationVersion;
  std::string credential;
};

struct CreateRoom {
  std::string name;  // if empty, the service chooses one
  RoomOptions options;
  bool joinIfExists = false;
  Table playerProperties;
};

struct JoinRoom {
  std::string name;
  bool rejoin = false;
  Table playerProperties;
};

struct JoinRandomRoom {
  Table expectedProperties;
  Table playerProperties;
};

struct LeaveRoom {
  bool becomeInactive = false;
};

struct VisitLobby {
  bool enter = false;
};

struct SetProperties {
  bool ofRoom = false;  // false: the properties of the sender
  Table changes;
};

enum class Receivers : uint8_t { Others = 0, All = 1, MasterClient = 2 };

struct RaiseEvent {
  uint8_t code = 0;
  Content content;
  Receivers receivers{};
  std::vector<int32_t> targetActors;  // if not empty, only these actors
};

struct RemovePlayer {
  int32_t actorNr = 0;
};

struct SetRoomAccess {
  bool isOpen = true;
  bool isVisible = true;
  std::vector<std::string> propertiesForLobby;
};

using Request = std::variant<Ping, Authenticate, CreateRoom, JoinRoom, JoinRandomRoom, LeaveRoom, VisitLobby,
                             SetProperties, RaiseEvent, RemovePlayer, SetRoomAccess>;

// ---- from the service

struct Clock {
  int32_t timestamp = 0;  // milliseconds; wraps around
  int32_t playerCount = 0;
};

// The client may enter a room: sent after the login, after leaving a room, and after a refused attempt to enter one.
struct Ready {};

struct Goodbye {
  DisconnectCause cause{};
  std::string message;
};

enum class Entering : uint8_t { Create = 0, Join = 1, JoinRandom = 2 };

struct EnteredRoom {
  Room room;
  int32_t actorNr = 0;
  bool isNew = false;
};

struct EnteringFailed {
  Entering way{};
  RoomError code{};
  std::string message;
};

struct LeftRoom {};

struct LobbyVisited {
  bool inside = false;
};

struct RoomList {
  std::vector<RoomInfo> rooms;
};

struct PropertiesChanged {
  int32_t actorNr = 0;  // 0 for the room's properties
  Table changes;
};

struct PlayerEntered {
  Player player;
};

struct PlayerLeft {
  int32_t actorNr = 0;
  bool isInactive = false;
};

struct MasterClientSwitched {
  int32_t actorNr = 0;
};

struct EventRaised {
  uint8_t code = 0;
  Content content;
  int32_t senderId = 0;
};

struct RoomAccessChanged {
  bool isOpen = true;
  bool isVisible = true;
};

using Notice =
    std::variant<Clock, Ready, Goodbye, EnteredRoom, EnteringFailed, LeftRoom, LobbyVisited, RoomList,
                 PropertiesChanged, PlayerEntered, PlayerLeft, MasterClientSwitched, EventRaised, RoomAccessChanged>;

std::string Encode(const Request& request);
std::string Encode(const Notice& notice);
Request DecodeRequest(std::string_view frame);
Notice DecodeNotice(std::string_view frame);

}  // namespace realtime::protocol
