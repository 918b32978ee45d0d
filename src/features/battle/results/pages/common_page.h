// The banner and the name of the stage. It is the first page and stays visible.

#pragma once

#include "features/battle/results/pages/battle_result_page.h"

namespace battle {

class CommonPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::RefList<engine::SceneObject> resultImages{this, "resultImages", 3};  // in the order of BattleResult
  engine::Ref<engine::Text> stageTitleLabel{this, "stageTitleLabel"};
};

}  // namespace battle
