// The local world's gRPC services for parties and notifications. Thread-safe. Calls are authenticated by session. Each
// player has one stream per service; a new stream ends the previous one.

#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "world/party/party_guests.h"
#include "world/party/party_rooms.h"

namespace LumoNotify {
class NotifyEvent;
}

namespace world {

class PartyServices {
 public:
  // Returns the player of a session; 0 if it is invalid. Called from any thread.
  using PlayerOf = std::function<uint64_t(const std::string& session)>;

  explicit PartyServices(PlayerOf playerOf);
  ~PartyServices();

  std::string Address() const;  // "127.0.0.1:PORT", for both services
  void Step(int64_t nowMs);     // `nowMs` is the clock for auto matching

  // Adds bots, who take part in parties from now on (party_guests.h).
  void Welcome(const proto::PlayerSummaryList& guests);

  // For the realtime rooms of parties. `battle` is such a room's name.
  std::map<std::string, PartyGuests::BattleParty> GuestsByBattle() const;
  void BeginBattle(const std::string& battle);

  // Locks the rooms until the end of the statement: `parties.Rooms()->IsMember(playerId, id)`.
  class LockedRooms {
   public:
    LockedRooms(std::mutex& guard, PartyRooms& rooms) : lock(guard), rooms(rooms) {}
    PartyRooms* operator->() const { return &rooms; }

   private:
    std::unique_lock<std::mutex> lock;
    PartyRooms& rooms;
  };
  LockedRooms Rooms();

  std::vector<uint64_t> WhoIsHere() const;  // players with a running client, and bots in parties

  std::vector<uint64_t> Listening() const;                               // players with a running client
  bool Notify(uint64_t playerId, const LumoNotify::NotifyEvent& event);  // false if the player isn't listening
  void NotifyAll(const LumoNotify::NotifyEvent& event);                  // notifies all players who are listening
  void CutStream(uint64_t playerId);                                     // simulates a lost connection
  void Kill(uint64_t playerId);  // tells the player's client to stop using the service

 private:
  struct Running;
  std::unique_ptr<Running> running;
};

}  // namespace world
