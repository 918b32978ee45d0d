// A melee attacker's way to its target and back. The server waits for both; the master client reports their ends.

#pragma once

#include "engine/rx/subject.h"
#include "features/battle/characters/battle_character_controller.h"

namespace battle {

// Each move is owned by its character's `moveState`. Cancelling that puts the character on the move's destination.
class MeleeMoves {
 public:
  void Approach(BattleCharacterController& owner, const ControllerPtr& target);
  void Return(BattleCharacterController& owner);
  // Moves that still run report nothing any more.
  static void EndWave(BattleCharacterController& owner);

  rx::Observable<int16_t> ObserveMoveEnd() const { return moveEndTrigger; }
  rx::Observable<int16_t> ObserveReturnEnd() const { return returnEndTrigger; }

 private:
  engine::Task<> MoveToTarget(BattleCharacterController& owner);
  engine::Task<> BackToHome(BattleCharacterController& owner);

  rx::Subject<int16_t> moveEndTrigger, returnEndTrigger;
};

}  // namespace battle
