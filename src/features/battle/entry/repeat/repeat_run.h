// A run of repeat battles: it plays a stage again until its battles are used up or a condition stops it. There is at
// most one run. The player enters the first battle as usual, and the stage's screen continues the run:
//
//   RepeatRun::Start(settings, stageId);
//
//   // when the screen opens, and again after an entry that has failed:
//   Run(RepeatRun::Next({.canEnter = …, .enter = …}));
//
// Leaving that screen for another one than the battle ends the run. Without a run, all functions do nothing, or return
// false or 0.

#pragma once

#include <functional>

#include "engine/rx/observable.h"
#include "engine/task/task.h"
#include "features/battle/entry/rules/repeat_settings.h"
#include "features/common/rewards/rules/bonus.h"

namespace proto {
class BattleClear;
}

namespace battle {

struct RepeatRun {
  // The functions of the stage's screen.
  struct Screen {
    std::function<bool(uint32_t stageId)> canEnter;  // whether the screen shows that stage and it can be started
    std::function<bool()> enter;                     // returns false while members of the party are missing
  };

  static void Start(const RepeatSettingsPtr& settings, uint32_t stageId, RepeatRole role = RepeatRole::Alone);
  static void LogBackgroundRun(const RepeatSettings& settings, uint32_t stageId);  // for a run that the server plays
  // Counts the last battle and pauses. Then it enters the next battle, or ends the run if a condition requires it.
  // Returns whether a battle was requested.
  static engine::Task<bool> Next(Screen screen);
  static void End();

  static bool IsActive();
  static bool IsLowBatteryMode();
  static int32_t BattlesLeft();
  // Emits the current value, then changes. Emits nothing without a run.
  static rx::Observable<bool> ObserveActive();
  static rx::Observable<bool> ObserveLowBatteryMode();
  // For dialogs that must open neither between two battles nor over the reason why these have ended.
  static engine::Task<> UntilOver();

  // ---- for the battle
  static void Win(const proto::BattleClear& clear);
  static void Lose();
  static engine::Task<> WaitResult();  // returns after the pause that replaces the result screen in low-battery mode

  // ---- what the player does meanwhile
  static void OpenSettings();
  static void SetLowBatteryMode(bool isOn);
  static rx::Observable<common::Bonuses> ObserveRewards();  // the sum of the run's rewards
};

}  // namespace battle
