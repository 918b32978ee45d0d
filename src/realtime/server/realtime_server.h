// The realtime service: authenticates clients, manages their rooms and forwards their events. The local world runs it,
// and so do tests.

#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "realtime/server/server_room.h"
#include "realtime/service/link.h"

namespace realtime {

class RealtimeServer {
 public:
  struct Login {
    std::string userId;
    DisconnectCause refusal{};  // set if the credential is invalid
    std::string message;
  };
  struct Settings {
    std::function<Login(const std::string& credential)> authenticate;
    int32_t placeKeptFor = 60'000;    // milliseconds, in rooms that do not say
    int32_t silenceAllowed = 10'000;  // milliseconds until a client counts as gone
    // Whether a user may enter a room: the rooms of parties and wars admit only their own players. Users who return to
    // their place aren't checked.
    std::function<bool(const std::string& userId, const std::string& room)> admits = [](auto&&...) { return true; };
    // The plug-in of all rooms with a name, in which players meet; empty if the player who opens one chooses it.
    std::string pluginOfNamedRooms;
  };

  explicit RealtimeServer(Settings settings);
  ~RealtimeServer();

  void Accept(std::unique_ptr<Link> link);
  // Advances the clock and answers the requests since the last call.
  void Step(int64_t milliseconds);

  // Registers the referee for rooms whose options contain this name.
  void AddPlugin(const std::string& name, MakeRoomPlugin make) { plugins[name] = std::move(make); }

  int PlayerCount() const { return static_cast<int>(sessions.size()); }
  ServerRoom* FindRoom(const std::string& name);
  // Opens an empty room, which lasts as long as its options say.
  ServerRoom& OpenRoom(const std::string& name, const RoomOptions& options);
  void HangUp(const std::string& userId, DisconnectCause cause);

 private:
  class Session;

  void Answer(Session& session);
  template <class Request>
  void Answer(Session& session, const Request& request);
  void End(Session& session);
  void GiveUpOtherRooms(const std::string& userId, const ServerRoom* entered);

  void On(Session& session, const protocol::Ping&);
  void On(Session& session, const protocol::Authenticate& request);
  void On(Session& session, const protocol::CreateRoom& request);
  void On(Session& session, const protocol::JoinRoom& request);
  void On(Session& session, const protocol::JoinRandomRoom& request);
  void On(Session& session, const protocol::LeaveRoom& request);
  void On(Session& session, const protocol::VisitLobby& request);
  void On(Session& session, const protocol::SetProperties& request);
  void On(Session& session, const protocol::RaiseEvent& request);
  void On(Session& session, const protocol::RemovePlayer& request);
  void On(Session& session, const protocol::SetRoomAccess& request);
  std::optional<RoomError> ReasonToRefuse(const Session& session, const ServerRoom& room, bool rejoin) const;
  void Enter(Session& session, ServerRoom& room, protocol::Entering way, bool rejoin, const Table& properties);
  void Refuse(Session& session, protocol::Entering way, RoomError error);
  void ListRooms();

  Settings settings;
  std::map<std::string, MakeRoomPlugin> plugins;
  std::vector<std::unique_ptr<Session>> sessions;
  std::map<std::string, std::unique_ptr<ServerRoom>> rooms;
  std::vector<RoomInfo> listed;
  int64_t now = 0;
};

}  // namespace realtime
