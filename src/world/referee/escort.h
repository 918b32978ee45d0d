// The NPC whom players protect on the battlefield. The escort casts one great spell in each round of waves; if the
// escort falls, the battle is lost.

#pragma once

#include <optional>

#include "world/referee/fighter.h"

namespace pmaster {
class Stage;
}

namespace world {

constexpr int16_t kEscortId = 2001;

std::optional<FightingDeck> EscortOf(const pmaster::Stage& stage);  // none in other contents

class EscortSpell {
 public:
  explicit EscortSpell(const pmaster::Stage& stage);

  // Whether the spell is ready. It waits for enemies, and is cast once a round.
  bool Advance(float seconds, uint8_t wave, bool hasEnemies);
  float ElapsedTime() const { return elapsed; }

 private:
  float castTime = 0;
  float elapsed = 0;
  int round = -1;
};

}  // namespace world
