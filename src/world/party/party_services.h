// The local world's party and notification services, over gRPC. Thread-safe.

#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace LumoNotify {
class NotifyEvent;
}
namespace proto {
class PlayerSummaryList;
}

namespace world {

class PartyServices {
 public:
  PartyServices();
  ~PartyServices();

  std::string Address() const;  // "localhost:PORT", for both
  void Step(int64_t nowMs);     // the clock of auto matching

  // Players of the world's own, who take part from now on: party_guests.h.
  void Welcome(const proto::PlayerSummaryList& guests);

  bool Notify(uint64_t playerId, const LumoNotify::NotifyEvent& event);  // false if the player isn't listening
  void CutStream(uint64_t playerId);                                     // as a lost connection would
  void Kill(uint64_t playerId);                                          // tells their client to stop for good

 private:
  struct Running;
  std::unique_ptr<Running> running;
};

}  // namespace world
