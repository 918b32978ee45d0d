// A run of repeat battles. The stage screen starts it, enters the first battle as usual, and whenever it is shown
// again:
//
//   BattleAroundPresenter::ExecBattleAround();
//   if (BattleAroundPresenter::IsActiveBattleAround()) model.SelectSingleEntry();
//
// There is at most one run. Without one, everything here does nothing, or answers false or 0.

#pragma once

#include "engine/task/task.h"
#include "features/battle/entry/rules/battle_around_setting_model.h"

namespace battle {

// Why a run stopped, as the action log records it.
enum class FinishReason : int32_t { None, Complete, LvMax, Lose, CharaMax, AccessoryMax, BagMax, Abort };

struct BattleAroundPresenter {
  static void StartBattleAround(const AroundModelPtr& model, uint32_t stageId);
  static void StartBattleBackground(BattleAroundSettingModel& model, uint32_t stageId);  // only logs it
  // Counts the last battle and stops the run if it should; tells why.
  static FinishReason ExecBattleAround();
  static void EndBattleAround();
  static void EndBattleAroundReserve();  // after a defeat: the next check stops the run

  static bool IsActiveBattleAround();
  static bool IsActiveLowBatteryMode();
  static bool IsAroundBattleIDeadEnd();
  static int32_t GetBattleAroundNum();
  // The value now, then its changes. Silent without a run.
  static rx::Observable<bool> ObserveActiveBattleAround();
  static rx::Observable<bool> ObserveActiveLowBatteryMode();

  static void AddRewardsBattleAround(const proto::BattleClear& clear);
  static void CreateBattleAroundDialog(bool isBattle);
  static void SetLowBatteryMode(bool isActive);
  static engine::Task<> WaitResult();  // the pause that replaces the result screen in low-battery mode
  static void UpdateAutoBattleNum();   // a party's leader tells its room

 private:
  static void OnRoomLeaderChanged(bool isLeaderNow);
  static void OnRoomAutoBattleNum(int32_t count);
};

}  // namespace battle
