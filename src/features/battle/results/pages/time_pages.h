// The pages with the time that a battle took. They stand under the banner and stay.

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

// A first clear is compared with the floor's provisional time.
class TimeAttackBestTimePage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::Ref<engine::Text> beforeBestTime{this, "beforeBestTime"};
  engine::Ref<engine::Text> afterBestTime{this, "afterBestTime"};
};

}  // namespace battle
