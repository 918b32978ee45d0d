// Battles of the first play. Whoever leaves one too early fights it again.

#pragma once

#include "scene/navigation/scene.h"

namespace scene {

// "intro_battle_top": it ends when the server says so.
class IntroBattleTop : public Scene {
 public:
  using Scene::Scene;
  engine::Task<> PrepareAsync(RootBehaviour& root) override;
  engine::Task<> PostAsync(RootBehaviour& root) override;
  rx::Observable<TransitionArg> ObserveTransition() override;

 private:
  bool exit = false;
};

// "tutorial_battle_top"
class TutorialBattleTop : public Scene {
 public:
  using Scene::Scene;
  rx::Observable<TransitionArg> ObserveTransition() override;
};

}  // namespace scene
