// How a wave's enemies come on stage.

#pragma once

#include "engine/task/task.h"
#include "features/battle/characters/character_supplier.h"
#include "features/battle/state/rules/stage/wave_data.h"

namespace battle {

class AppearBossNameView;
class BattleCamera;

struct EnemyEntry {
  // They materialise one after another.
  static engine::Task<> PlayAllEnemyEntryEffect(std::vector<ControllerPtr> enemies);
  // The camera holds still while they play their entrances. `isExtra`: the demo's entrance, without names.
  static engine::Task<> PlayBossAppearEffect(std::vector<ControllerPtr> enemies, WaveData wave, BattleCamera& camera,
                                             AppearBossNameView& nameView, bool isExtra);
};

}  // namespace battle
