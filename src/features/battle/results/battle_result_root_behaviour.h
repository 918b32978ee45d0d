// The root of the scene "battle_result".

#pragma once

#include "scene/navigation/root_behaviour.h"

namespace battle {

class BattleResultRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;
};

}  // namespace battle
