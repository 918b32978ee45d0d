// What a battle tutorial hears of its battle, and what it may point at and steer.

#pragma once

#include "engine/rx/property.h"

namespace battle {

struct BattleComposition;

struct BattleTutorialEvent {
  bool isTutorial = false;                // no chat, no retiring, no high speed, and manual play
  bool isDisableVictoryDirector = false;  // a pause instead of the closing shot
  BattleComposition* battle = nullptr;    // while the battle exists

  // The latest wave that each was reported for, at first 0.
  rx::ReactiveProperty<int> willStartWave, didStartWave, endWave;
};

}  // namespace battle
