// The world's own people towards the players who are online: now and then one asks for friendship, answers a request or
// applies to a player's guild. The notification service tells it at once.

#pragma once

#include <cstdint>

namespace world {

class GameWorld;

class Neighbours {
 public:
  explicit Neighbours(GameWorld& world) : world(world) {}
  void Step(int64_t nowMs);

  // Somebody does one of these now. False if nobody has a reason to.
  bool Approach(uint64_t playerId);

 private:
  static constexpr int64_t kPauseMs = 420'000;

  GameWorld& world;
  int64_t next = kPauseMs / 6;
};

}  // namespace world
