// How allies get from one battle area to the next, and back to their places when a wave is over.

#pragma once

#include "engine/task/task.h"
#include "features/battle/characters/character_supplier.h"
#include "features/battle/stage/map/battle_wave_position_view.h"

namespace battle {

struct WaveMove {
  // The living run or dash to `slot`, the dead fade out where they lie, the petrified stay.
  static engine::Task<> Leave(ControllerPtr ally, StageMarker slot);
  // Brings one that could not move by itself.
  static void WarpIfNotMoved(BattleCharacterController& ally, const StageMarker& slot);
  static void Place(BattleCharacterController& ally, const StageMarker& slot);  // at once

  // One that has drifted away steps back to where it began the wave, until the result is disposed.
  static rx::Disposable RequestEndWaveBattle(BattleCharacterController& ally);
};

}  // namespace battle
