// Moves allies to the next battle area, and back to their places at the end of a wave.

#pragma once

#include "engine/task/task.h"
#include "features/battle/characters/character_supplier.h"
#include "features/battle/stage/map/battle_wave_position_view.h"

namespace battle {

struct WaveMove {
  // Living allies run or dash to `slot`. Dead ones fade out where they are, and petrified ones stay.
  static engine::Task<> Leave(ControllerPtr ally, StageMarker slot);
  // Places an ally at `slot` if it was dead or petrified.
  static void WarpIfNotMoved(BattleCharacterController& ally, const StageMarker& slot);
  static void Place(BattleCharacterController& ally, const StageMarker& slot);  // without a transition

  // Lets an ally step back to its position at the start of the wave if it is too far away. Disposing the result stops
  // it.
  static rx::Disposable RequestEndWaveBattle(BattleCharacterController& ally);
};

}  // namespace battle
