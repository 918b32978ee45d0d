// What bots do of their own accord towards the players who are online: now and then one asks for friendship or applies
// to a player's guild.

#pragma once

#include <cstdint>

namespace world {

class GameWorld;

class Neighbours {
 public:
  explicit Neighbours(GameWorld& world) : world(world) {}
  void Step(int64_t nowMs);

  // Some bot does one of these now. False if none has a reason to.
  bool Approach(uint64_t playerId);

 private:
  static constexpr int64_t kPauseMs = 1'800'000;

  GameWorld& world;
  int64_t next = kPauseMs / 6;
};

}  // namespace world
