// The war's automatic play, for who is away from the keyboard and for simulated players. Beside PlayerMove on the own
// player's figure it fights the beasts that it sees, or else walks to the nearest one, or somewhere nearby.

#pragma once

#include "features/gvg/field/player_move.h"

namespace gvg {

class PlayerAI : public engine::Component {
 private:
  void Update() override;
  bool FightBeast(const War& war, const Player& own);
  bool WalkToBeast(const War& war, const Player& own);
  void WalkSomewhere(const Player& own);

  double nextRun = 0;  // game seconds
};

}  // namespace gvg
