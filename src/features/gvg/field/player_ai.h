// Plays automatically for absent and simulated players. It belongs beside PlayerMove on the own player's figure; it
// attacks beasts in view, or else walks to the nearest one or to a random place.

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
