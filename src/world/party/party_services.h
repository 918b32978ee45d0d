// The local world's party and notification services, over gRPC. Thread-safe. Each call carries a player's session. A
// player has one stream to each service, and a newer stream ends the older one.

#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <set>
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
  // Returns the player of a session, or 0. It is called on any thread.
  using PlayerOf = std::function<uint64_t(const std::string& session)>;

  explicit PartyServices(PlayerOf playerOf);
  ~PartyServices();

  std::string Address() const;  // "localhost:PORT" of both services
  void Step(int64_t nowMs);     // for auto matching and the bots

  // Adds bots, which take part from now on: party_guests.h.
  void Welcome(const proto::PlayerSummaryList& guests);

  // For the realtime rooms of parties.
  std::map<std::string, PartyGuests::BattleParty> GuestsByBattle() const;
  void BeginBattle(const std::string& battle);
  bool IsLeader(uint64_t playerId, const std::string& battle) const;  // of the party whose room this is
  bool IsMatched(uint64_t playerId) const;                            // whether auto matching has made their party

  bool MayChat(uint64_t playerId, const std::string& channel) const;        // as in PartyRooms
  bool AdmitsToBattle(uint64_t playerId, const std::string& battle) const;  // as in PartyRooms
  void SetPeople(std::map<uint64_t, PartyRooms::Standing> people);

  std::vector<uint64_t> WhoIsHere() const;  // players whose client runs, and bots in parties

  std::vector<uint64_t> Listening() const;                               // players whose client runs
  bool Notify(uint64_t playerId, const LumoNotify::NotifyEvent& event);  // false if the player isn't listening
  void NotifyAll(const LumoNotify::NotifyEvent& event);                  // to all who listen
  void CutStream(uint64_t playerId);                                     // like a lost connection
  void Kill(uint64_t playerId);                                          // makes their client stop for good

 private:
  struct Running;
  std::unique_ptr<Running> running;
};

}  // namespace world
