// The local world's party and notification services, over gRPC. Thread-safe.

#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace LumoNotify {
class NotifyEvent;
}

namespace world {

class PartyServices {
 public:
  PartyServices();
  ~PartyServices();

  std::string Address() const;  // "localhost:PORT", for both
  void Step(int64_t nowMs);     // the clock of auto matching

  bool Notify(uint64_t playerId, const LumoNotify::NotifyEvent& event);  // false if the player isn't listening
  void CutStream(uint64_t playerId);                                     // as a lost connection would
  void Kill(uint64_t playerId);                                          // tells their client to stop for good

 private:
  struct Running;
  std::unique_ptr<Running> running;
};

}  // namespace world
