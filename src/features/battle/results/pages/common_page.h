// The banner and the stage's name. It opens every sequence and stays.

#pragma once

#include "features/battle/results/pages/battle_result_page.h"

namespace battle {

class CommonPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::RefList<engine::SceneObject> resultImages{this, "resultImages", 3};  // by BattleResult
  engine::Ref<engine::Text> stageTitleLabel{this, "stageTitleLabel"};
};

}  // namespace battle
