// Shows the opponent in the arena like a player.

#pragma once

#include "features/battle/characters/presentation/character_status_binder.h"

namespace battle {

class BattleArenaUIView;

class BattleArenaPresenter final : public BattleVariationUI {
 public:
  BattleArenaPresenter(BattleArenaUIView& view, const CharacterStatusBinder& binder);
  bool SetCharacterStatusView(const ControllerPtr& character) override;

 private:
  BattleArenaUIView& view;
  const CharacterStatusBinder& binder;
};

}  // namespace battle
