// The time scales of a battle: the player's speed setting, a scale for each kind of object, and a pause of the battle
// logic. Effects and tweens follow their scales automatically.

#pragma once

#include "engine/rx/observable.h"

namespace figures {

struct TimeManager {
  // The battle speed, which multiplies all other scales.
  static float GlobalScale();
  static void SetGlobalScale(float scale);
  static rx::Observable<float> OnChangeGlobalScaleAsObservable();  // emits the current value, then changes

  static void SetBattleStageScale(float scale);
  static void SetBattleLogicScale(float scale);
  static void SetVfxEffectScale(float scale);
  static void SetBattleUiScale(float scale);
  static void StopBattleLogic(bool isStop);

  static float NormalizedBattleStageScale();
  static float NormalizedBattleLogicScale();  // 0 while the battle logic is paused
  static float NormalizedVfxEffectScale();
  static float NormalizedBattleUiScale();

  // The frame's duration at battle speed in seconds.
  static float DeltaTime();

  // Called at the end of every battle.
  static void Reset();
};

}  // namespace figures
