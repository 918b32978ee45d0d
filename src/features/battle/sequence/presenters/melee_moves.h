// Moves melee attackers to their targets and back. The server waits for both moves, whose ends the master client
// reports.

#pragma once

#include "engine/rx/subject.h"
#include "features/battle/characters/battle_character_controller.h"

namespace battle {

// The character's `moveState` owns the move. Cancelling it places the character at the destination.
class MeleeMoves {
 public:
  void Approach(BattleCharacterController& owner, const ControllerPtr& target);
  void Return(BattleCharacterController& owner);
  // Running moves don't report their end after this call.
  static void EndWave(BattleCharacterController& owner);

  rx::Observable<int16_t> ObserveMoveEnd() const { return moveEndTrigger; }
  rx::Observable<int16_t> ObserveReturnEnd() const { return returnEndTrigger; }

 private:
  engine::Task<> MoveToTarget(BattleCharacterController& owner);
  engine::Task<> BackToHome(BattleCharacterController& owner);

  rx::Subject<int16_t> moveEndTrigger, returnEndTrigger;
};

}  // namespace battle
