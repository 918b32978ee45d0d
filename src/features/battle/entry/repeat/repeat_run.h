// A run of repeat battles: one stage again and again, until its battles are used up or one of its settings stops it.
// There is at most one run. Its first battle is entered as usual; from then on the stage's screen continues it:
//
//   RepeatRun::Start(settings, stageId);
//
//   // when the screen opens, and again after an entry that has failed:
//   Run(RepeatRun::Next({.canEnter = …, .enter = …}));
//
// Who leaves that screen for anything but the battle has ended the run. Without one, everything here does nothing, or
// answers false or 0.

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
  // What the stage's screen does for it.
  struct Screen {
    std::function<bool(uint32_t stageId)> canEnter;  // it shows that stage, which can be started as it is
    std::function<bool()> enter;                     // false: not yet, while members of a party are missing
  };

  static void Start(const RepeatSettingsPtr& settings, uint32_t stageId, RepeatRole role = RepeatRole::Alone);
  static void LogBackgroundRun(const RepeatSettings& settings, uint32_t stageId);  // the server plays it
  // Counts the last battle. If the run goes on, it pauses, and then enters the next battle or ends the run, whichever
  // is right by then. True: it has asked for a battle.
  static engine::Task<bool> Next(Screen screen);
  static void End();

  static bool IsActive();
  static bool IsLowBatteryMode();
  static int32_t BattlesLeft();
  // The value now, then its changes. Silent without a run.
  static rx::Observable<bool> ObserveActive();
  static rx::Observable<bool> ObserveLowBatteryMode();
  static engine::Task<> UntilOver();  // for what must not come between two battles

  // ---- for the battle
  static void Win(const proto::BattleClear& clear);
  static void Lose();
  static engine::Task<> WaitResult();  // the pause that replaces the result screen in low-battery mode

  // ---- what the player does meanwhile
  static void OpenSettings();
  static void SetLowBatteryMode(bool isOn);
  static rx::Observable<common::Bonuses> ObserveRewards();  // all that the run has won, the same things added up
};

}  // namespace battle
