// The battles of the introduction. A player who leaves one before its end has to repeat it.

#pragma once

#include "features/battle/sequence/scenes/battle_scenes.h"

namespace story {
class MultiplayHandler;
}

namespace battle {

// A battle with the tutorial of its stage.
class BattleTopBase : public Top {
 public:
  explicit BattleTopBase(Visit visit);
  engine::Task<> PrepareAsync(scene::RootBehaviour& root) override;

 private:
  std::shared_ptr<story::MultiplayHandler> multiplayHandler;
};

// The scene "intro_battle_top". The server ends this battle.
class IntroBattleTop final : public BattleTopBase {
 public:
  using BattleTopBase::BattleTopBase;
  engine::Task<> PrepareAsync(scene::RootBehaviour& root) override;
  engine::Task<> PostAsync(scene::RootBehaviour& root) override;
  rx::Observable<scene::TransitionArg> ObserveTransition() override;

 private:
  bool exit = false;
};

// The scene "tutorial_battle_top".
class TutorialBattleTop final : public BattleTopBase {
 public:
  using BattleTopBase::BattleTopBase;
  rx::Observable<scene::TransitionArg> ObserveTransition() override;
};

}  // namespace battle
