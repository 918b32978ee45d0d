// A room on the realtime service: its players, its properties, and the plug-in that referees the battle.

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

// The referee for one kind of room. It receives all events of the room, and its own are sent as actor 0, the server.
class RoomPlugin {
 public:
  virtual ~RoomPlugin() = default;
  virtual void OnEntered(int32_t /*actorNr*/) {}
  virtual void OnLeft(int32_t /*actorNr*/) {}
  virtual void OnPropertiesChanged(int32_t /*actorNr*/, const Table& /*changes*/) {}
  // Returns false if the event is to be confirmed to its sender. Others hear only of what the referee tells them.
  virtual bool OnEvent(int32_t /*actorNr*/, EvCode /*code*/, const Content& /*content*/) { return false; }
  virtual void OnStep(int64_t /*now*/) {}
  // Tells whether the player decides for the others in the room. ServerRoom::Allows says what that includes.
  virtual bool Leads(int32_t /*actorNr*/) const { return false; }
  // Corrects what a client says of its player, before others hear it.
  virtual void Correct(const std::string& /*userId*/, Table& /*properties*/) const {}
  // Tells whether disconnected players may return even after the time in the room's options: to a battle, or to see its
  // result.
  virtual bool KeepsPlaces() const { return false; }
};
using MakeRoomPlugin = std::function<std::unique_ptr<RoomPlugin>(ServerRoom& room)>;

// A connected client or a server-controlled player, who may be in a room.
class Visitor {
 public:
  virtual ~Visitor() = default;
  virtual void Tell(const protocol::Notice& notice) = 0;
  // Only players with a client can become the room's master. Those that the server controls have none.
  virtual bool HasClient() const { return true; }

  std::string userId;
  ServerRoom* room = nullptr;
  int32_t actorNr = 0;
};

class ServerRoom {
 public:
  ServerRoom(std::string name, const RoomOptions& options, int32_t placeKeptFor, int64_t createdAt = 0);

  // This part is for the plug-in.
  const Room& State() const { return state; }
  int64_t Now() const { return now; }
  // Sends an event to the given players, or to all if `to` is empty. With a `sender` other than 0, it appears to come
  // from that player.
  void Raise(EvCode code, Content content, const std::vector<int32_t>& to = {}, int32_t sender = 0);
  void SetProperties(const Table& changes);
  void Remove(int32_t actorNr);

  // This part is for the service. Properties above 4 kB throw InvalidOperation.
  void SetPlugin(std::unique_ptr<RoomPlugin> rules) { plugin = std::move(rules); }
  RoomInfo Info() const;
  bool IsListed() const { return state.isVisible && !IsOver(); }
  bool Matches(const Table& expected) const;
  std::optional<RoomError> ReasonToRefuse(const std::string& userId, bool rejoin) const;
  void Enter(Visitor& visitor, Table properties, bool isNew);
  void Leave(Visitor& visitor, bool keepPlace);
  void GiveUpPlace(const std::string& userId);  // removes the user's inactive place, if there is one
  // Tells whether the player may send the request. The service asks it for all requests of clients.
  bool Allows(int32_t actorNr, const protocol::Request& request) const;
  void Change(const Visitor& visitor, const protocol::SetProperties& request);
  void Change(const protocol::SetRoomAccess& request);
  void Raise(const Visitor& visitor, const protocol::RaiseEvent& event);
  void Step(int64_t milliseconds);
  // Tells whether a player has a client, so that the server doesn't control it.
  bool HasClient(int32_t actorNr) const;
  bool HasClients() const;
  // During a battle, and while its result can be seen, no player can be removed.
  bool KeepsPlaces() const { return plugin && plugin->KeepsPlaces(); }
  bool IsOver() const { return state.players.empty() && now >= emptySince + options.emptyRoomTtl; }

 private:
  struct Place {
    Visitor* visitor = nullptr;  // null while the player is inactive
    int64_t leftAt = 0;
  };

  Player* FindUser(const std::string& userId);
  void TellAll(const protocol::Notice& notice, int32_t except = 0) const;
  int64_t PlaceKeptFor() const;
  void Vacate(int32_t actorNr);
  void ElectMaster();
  bool CanLead(const Player& player) const;
  bool IsReceiver(int32_t actorNr, const protocol::RaiseEvent& event, int32_t sender) const;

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
