// Pages with the duration of the battle. They stay visible below the banner.

#pragma once

#include "features/battle/results/pages/battle_result_page.h"

namespace battle {

class ClearTimePage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::Ref<engine::Text> clearTime{this, "clearTime"};
};

class TimeAttackClearTimePage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::Ref<engine::Text> clearTime{this, "clearTime"};
};

// Compares the first clear time with a provisional time of the floor.
class TimeAttackBestTimePage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::Ref<engine::Text> beforeBestTime{this, "beforeBestTime"};
  engine::Ref<engine::Text> afterBestTime{this, "afterBestTime"};
};

}  // namespace battle
