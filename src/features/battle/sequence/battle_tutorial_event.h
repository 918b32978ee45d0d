// The connection between a battle and its tutorial: the battle reports its waves, and the tutorial controls the battle.

#pragma once

#include "engine/rx/property.h"

namespace battle {

struct BattleComposition;

struct BattleTutorialEvent {
  bool isTutorial = false;                // switches off chat, retiring, speed and auto mode
  bool isDisableVictoryDirector = false;  // replaces the closing shot by a pause
  BattleComposition* battle = nullptr;    // null before and after the battle

  // The latest wave for which each event has happened, or 0.
  rx::ReactiveProperty<int> willStartWave, didStartWave, endWave;
};

}  // namespace battle
