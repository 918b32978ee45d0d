// The local world's party and notification services, over gRPC. Thread-safe. Each call carries the session of its
// player, who has one party stream and one for notices: a newer one ends the older.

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
  // Whose session it is, 0 for none; asked from any thread.
  using PlayerOf = std::function<uint64_t(const std::string& session)>;

  explicit PartyServices(PlayerOf playerOf);
  ~PartyServices();

  std::string Address() const;  // "localhost:PORT", for both
  void Step(int64_t nowMs);     // the clock of auto matching

  // Players of the world's own, who take part from now on: party_guests.h.
  void Welcome(const proto::PlayerSummaryList& guests);

  // For the realtime rooms in which their parties gather.
  std::map<std::string, PartyGuests::BattleParty> GuestsByBattle() const;
  void BeginBattle(const std::string& battle);
  bool IsLeader(uint64_t playerId, const std::string& battle) const;  // of the party that gathers there
  bool IsMatched(uint64_t playerId) const;                            // in a party of strangers

  bool MayChat(uint64_t playerId, const std::string& channel) const;        // there, as in PartyRooms
  bool AdmitsToBattle(uint64_t playerId, const std::string& battle) const;  // the same
  void SetPeople(std::map<uint64_t, PartyRooms::Standing> people);

  std::vector<uint64_t> WhoIsHere() const;  // whose client runs, and the guests in parties

  std::vector<uint64_t> Listening() const;                               // to notices: whose client runs
  bool Notify(uint64_t playerId, const LumoNotify::NotifyEvent& event);  // false if the player isn't listening
  void NotifyAll(const LumoNotify::NotifyEvent& event);                  // whoever is
  void CutStream(uint64_t playerId);                                     // as a lost connection would
  void Kill(uint64_t playerId);                                          // tells their client to stop for good

 private:
  struct Running;
  std::unique_ptr<Running> running;
};

}  // namespace world
