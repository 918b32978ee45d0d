// What the treasure dungeon pays while its battle is fought: for blows on the boss, for other monsters that fall, and
// for critical hits.

#pragma once

#include <span>

#include "realtime/messages/progress_messages.h"
#include "world/referee/fighter.h"

namespace pmaster {
class Stage;
class TreasureBattleReward;
}  // namespace pmaster

namespace world {

class TreasureCoins {
 public:
  explicit TreasureCoins(const pmaster::Stage& stage);

  bool IsCounting() const { return row != nullptr; }  // false in other contents
  // Counts what an attack has done to the target, and adds the coins that the clients show.
  void Count(const Fighter& target, int32_t damage, size_t firstHit, Hits& hits);
  const messages::TreasureBattleStatus& Status() const { return status; }
  uint64_t Total() const;

 private:
  const pmaster::TreasureBattleReward* row = nullptr;
  messages::TreasureBattleStatus status;
};

}  // namespace world
