// The coins that the treasure dungeon pays during its battle: for damage to the boss, for other monsters killed and for
// critical hits.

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
  // Counts an attack's damage to the target, and adds its coins to the hits that clients show.
  void Count(const Fighter& target, int32_t damage, size_t firstHit, Hits& hits);
  const messages::TreasureBattleStatus& Status() const { return status; }
  uint64_t Total() const;

 private:
  const pmaster::TreasureBattleReward* row = nullptr;
  messages::TreasureBattleStatus status;
};

}  // namespace world
