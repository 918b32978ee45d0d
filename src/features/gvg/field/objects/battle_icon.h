// The icon over a battle in which the own player doesn't fight.

#pragma once

#include "engine/scene/scene_object.h"
#include "features/gvg/war/rules/battle.h"

namespace gvg {

class BattleIcon : public engine::Component {
 public:
  void Initialize(const ConstBattlePtr& shown);
  const ConstBattlePtr& GetBattle() const { return battle; }

 private:
  void Update() override;

  engine::Ref<engine::SceneObject> swords{this, "swords"};
  ConstBattlePtr battle;
};

}  // namespace gvg
