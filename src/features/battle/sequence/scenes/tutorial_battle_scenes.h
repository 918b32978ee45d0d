// Battles of the first play. Whoever leaves one too early fights it again.

#pragma once

#include "features/battle/sequence/scenes/battle_scenes.h"

namespace story {
class MultiplayHandler;
}

namespace battle {

// A battle with its stage's tutorial over it.
class BattleTopBase : public Top {
 public:
  explicit BattleTopBase(Visit visit);
  engine::Task<> PrepareAsync(scene::RootBehaviour& root) override;

 private:
  std::shared_ptr<story::MultiplayHandler> multiplayHandler;
};

// "intro_battle_top": it ends when the server says so.
class IntroBattleTop final : public BattleTopBase {
 public:
  using BattleTopBase::BattleTopBase;
  engine::Task<> PrepareAsync(scene::RootBehaviour& root) override;
  engine::Task<> PostAsync(scene::RootBehaviour& root) override;
  rx::Observable<scene::TransitionArg> ObserveTransition() override;

 private:
  bool exit = false;
};

// "tutorial_battle_top"
class TutorialBattleTop final : public BattleTopBase {
 public:
  using BattleTopBase::BattleTopBase;
  rx::Observable<scene::TransitionArg> ObserveTransition() override;
};

}  // namespace battle
