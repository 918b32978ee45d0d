// Shows tips while a battle or story of the first tutorials is loading.

#pragma once

#include "scene/navigation/scene.h"

namespace pmaster {
class Stage;
}

namespace scene {

// "intro_loading" and "tutorial_loading", with a StageArg.
class StageLoading : public Scene {
 public:
  using Scene::Scene;
  engine::Task<> PrepareAsync(RootBehaviour& root) override;

 private:
  engine::Task<> TransitionBattleAsync(const pmaster::Stage& stage);
  engine::Task<> TransitionAdventureAsync(const pmaster::Stage& stage);
  bool IsIntro() const { return Name() == "intro_loading"; }
};

}  // namespace scene
