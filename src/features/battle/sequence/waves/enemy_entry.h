// The entries of a wave's enemies.

#pragma once

#include "engine/task/task.h"
#include "features/battle/characters/character_supplier.h"
#include "features/battle/state/rules/stage/wave_data.h"

namespace battle {

class AppearBossNameView;
class BattleCamera;

struct EnemyEntry {
  // The enemies appear one after another.
  static engine::Task<> PlayAllEnemyEntryEffect(std::vector<ControllerPtr> enemies);
  // Plays the entrances of the bosses while the battle camera stands still. If `isExtra`, plays those of the demo
  // battle, without names.
  static engine::Task<> PlayBossAppearEffect(std::vector<ControllerPtr> enemies, WaveData wave, BattleCamera& camera,
                                             AppearBossNameView& nameView, bool isExtra);
};

}  // namespace battle
