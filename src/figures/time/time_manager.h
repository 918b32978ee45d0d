// The clocks of a battle: the player's speed option, a scale for each kind of thing, and a stop switch for the logic.
// Effects and tweens follow their scales by themselves.

#pragma once

#include "engine/rx/observable.h"

namespace figures {

struct TimeManager {
  // The battle speed. It multiplies all other scales.
  static float GlobalScale();
  static void SetGlobalScale(float scale);
  static rx::Observable<float> OnChangeGlobalScaleAsObservable();  // the current value, then changes

  static void SetBattleStageScale(float scale);
  static void SetBattleLogicScale(float scale);
  static void SetVfxEffectScale(float scale);
  static void SetBattleUiScale(float scale);
  static void StopBattleLogic(bool isStop);

  static float NormalizedBattleStageScale();
  static float NormalizedBattleLogicScale();  // 0 while the logic is stopped
  static float NormalizedVfxEffectScale();
  static float NormalizedBattleUiScale();

  // The frame's time at battle speed, in seconds.
  static float DeltaTime();

  // At the end of every battle.
  static void Reset();
};

}  // namespace figures
