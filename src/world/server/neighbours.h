// Now and then lets a bot ask a player who is online for friendship, or apply to their guild.

#pragma once

#include <cstdint>

namespace world {

class GameWorld;

class Neighbours {
 public:
  explicit Neighbours(GameWorld& world) : world(world) {}
  void Step(int64_t nowMs);

  // Lets a bot do so now. Returns false if none can.
  bool Approach(uint64_t playerId);

 private:
  static constexpr int64_t kPauseMs = 1'800'000;

  GameWorld& world;
  int64_t next = kPauseMs / 6;
};

}  // namespace world
