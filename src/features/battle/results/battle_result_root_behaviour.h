// The root of the scene "battle_result".

#pragma once

#include "features/battle/results/battle_result_view.h"
#include "scene/navigation/root_behaviour.h"

namespace battle {

class BattleResultRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Ref<BattleResultView> resultView{this, "resultView"};
};

}  // namespace battle
