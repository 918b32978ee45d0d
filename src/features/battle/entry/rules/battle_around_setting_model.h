// The settings of a run of repeat battles, and what it has won. The screen that starts runs shares it with the run.

#pragma once

#include <optional>

#include "engine/rx/subject.h"
#include "features/common/rewards/rules/bonus.h"

namespace proto {
class BattleClear;
}

namespace battle {

enum class AroundMode { Normal, LowBattery, Background };

// Battles beyond the base maximum that the player's boost packs and VIP rank allow.
int32_t GetAroundNumMax();
int32_t GetAroundNumMaxShopItem();

class BattleAroundSettingModel {
 public:
  // With the saved options, and the count at its maximum. `limit` is the content's, such as its challenges left.
  explicit BattleAroundSettingModel(std::optional<int32_t> limit = {});

  void CalculationRoundNum();

  bool IsLowBatteryMode() const { return aroundMode == AroundMode::LowBattery; }
  bool IsBackgroundMode() const { return aroundMode == AroundMode::Background; }
  // Switching a mode off leaves the other one as it is.
  void SetLowBatteryMode(bool isOn) { SetMode(AroundMode::LowBattery, isOn); }
  void SetBackgroundMode(bool isOn) { SetMode(AroundMode::Background, isOn); }
  void SetParty(bool isLeader);
  bool IsParty() const { return isPartyLeader || isPartyMember; }

  // Also saves the options: they are remembered once a run has won with them.
  void AddRewards(const proto::BattleClear& clear);
  const std::vector<common::Bonus>& BonusList() const { return bonusList; }
  rx::Observable<rx::Unit> ObserveUpdateRewards() const { return rewardsAdded; }
  void SaveCheckboxSettings() const;

  bool isActive = false;
  int32_t aroundNum = 0;  // battles left
  int32_t digestedAroundNum = 0;
  int32_t aroundNumMax = 0;
  int32_t aroundNumMaxShopItem = 0;
  int32_t aroundNumMaxTotal = 0;
  std::optional<int32_t> aroundNumLimit;

  bool isDeadEnd = false;
  bool isCharacterMaxEnd = false;
  bool isAccessoryMaxEnd = false;
  bool isBagMaxEnd = false;
  bool isLevelMaxEnd = false;
  AroundMode aroundMode = AroundMode::Normal;

  bool isPartyLeader = false;
  bool isPartyMember = false;
  uint32_t stageId = 0;

 private:
  void SetMode(AroundMode mode, bool isOn);

  std::vector<common::Bonus> bonusList;
  rx::Subject<rx::Unit> rewardsAdded;
};

using AroundModelPtr = std::shared_ptr<BattleAroundSettingModel>;

}  // namespace battle
