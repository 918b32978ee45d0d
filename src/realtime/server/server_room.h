// A room as the realtime service keeps it: places for players, properties, and the plug-in that referees.

#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "realtime/events/ev_code.h"
#include "realtime/service/protocol.h"

namespace realtime {

class ServerRoom;

// The rules of one kind of room. It hears everything that happens there and speaks as the server, actor 0.
class RoomPlugin {
 public:
  virtual ~RoomPlugin() = default;
  virtual void OnEntered(int32_t /*actorNr*/) {}
  virtual void OnLeft(int32_t /*actorNr*/) {}
  virtual void OnPropertiesChanged(int32_t /*actorNr*/, const Table& /*changes*/) {}
  // True if it has dealt with the event: then no player hears it.
  virtual bool OnEvent(int32_t /*actorNr*/, EvCode /*code*/, const Content& /*content*/) { return false; }
  virtual void OnStep(int64_t /*now*/) {}
  // True while players who are cut off can come back after longer than the room's options allow.
  virtual bool KeepsPlaces() const { return false; }
};
using MakeRoomPlugin = std::function<std::unique_ptr<RoomPlugin>(ServerRoom& room)>;

// A client that is in a room, or may be.
class Visitor {
 public:
  virtual ~Visitor() = default;
  virtual void Tell(const protocol::Notice& notice) = 0;
  // A room's master has a client that acts for the room. The server's own players have none.
  virtual bool HasClient() const { return true; }

  std::string userId;
  ServerRoom* room = nullptr;
  int32_t actorNr = 0;
};

class ServerRoom {
 public:
  ServerRoom(std::string name, const RoomOptions& options, int32_t placeKeptFor, int64_t createdAt = 0);

  // For the plug-in.
  const Room& State() const { return state; }
  int64_t Now() const { return now; }
  // To all, if none are named. A sender other than 0 passes the event off as that player's.
  void Raise(EvCode code, Content content, const std::vector<int32_t>& to = {}, int32_t sender = 0);
  void SetProperties(const Table& changes);
  void Remove(int32_t actorNr);

  // For the service. Properties of more than 4 kB are refused with an InvalidOperation.
  void SetPlugin(std::unique_ptr<RoomPlugin> rules) { plugin = std::move(rules); }
  RoomInfo Info() const;
  bool IsListed() const { return state.isVisible && !IsOver(); }
  bool Matches(const Table& expected) const;
  std::optional<RoomError> ReasonToRefuse(const std::string& userId, bool rejoin) const;
  void Enter(Visitor& visitor, const Table& properties, bool isNew);
  void Leave(Visitor& visitor, bool keepPlace);
  void GiveUpPlace(const std::string& userId);  // that was kept for the user, if there is one
  void Change(const Visitor& visitor, const protocol::SetProperties& request);
  void Change(const protocol::SetRoomAccess& request);
  void Raise(const Visitor& visitor, const protocol::RaiseEvent& event);
  void Step(int64_t milliseconds);
  // Whether a player of the room has a client, and isn't played by the server.
  bool HasClient(int32_t actorNr) const;
  bool HasClients() const;
  // While players fight, nobody sends them away.
  bool KeepsPlaces() const { return plugin && plugin->KeepsPlaces(); }
  bool IsOver() const { return state.players.empty() && now >= emptySince + options.emptyRoomTtl; }

 private:
  struct Place {
    Visitor* visitor = nullptr;  // none while the player is inactive
    int64_t leftAt = 0;
  };

  Player* FindUser(const std::string& userId);
  void TellAll(const protocol::Notice& notice, int32_t except = 0) const;
  int64_t PlaceKeptFor() const;
  void Vacate(int32_t actorNr);
  void ElectMaster();
  bool CanLead(const Player& player) const;

  Room state;
  RoomOptions options;
  std::map<int32_t, Place> places;  // by actor number
  std::unique_ptr<RoomPlugin> plugin;
  int32_t placeKeptFor;
  int32_t lastActorNr = 0;
  int64_t now = 0;
  int64_t emptySince = 0;
};

}  // namespace realtime
