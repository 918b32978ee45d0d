// Binds each character to its views of the battle screen until the character is released.

#pragma once

#include "features/battle/stage/variations/battle_variation_presenter.h"

namespace battle {

class BattleUIView;
class BossHateTargetPresenter;
class CharacterSupplier;
class PlayerStatusView;
class SubStatusPlayerView;
class SubStatusView;
class SubStatusViewEnemy;

class CharacterStatusBinder {
 public:
  CharacterStatusBinder(BattleUIView& uiView, const CharacterSupplier& supplier, BossHateTargetPresenter& bossHate,
                        BattleVariationOption option, bool isGvg);

  // Binds an ally or an enemy that has joined its team. Throws ArgumentOutOfRange if the screen has no view for it.
  void Bind(const ControllerPtr& controller) const;
  // Sets up both views for the deck and binds them.
  void BindToPlayerUI(BattleCharacterController& controller, PlayerStatusView& status,
                      SubStatusPlayerView& subStatus) const;

 private:
  PlayerStatusView& StatusViewOf(const BattleCharacterController& ally) const;
  int IndexInTeam(const BattleCharacterController& enemy) const;
  void BindEnemy(BattleCharacterController& enemy) const;
  void BindDataToUI(BattleCharacterController& controller, SubStatusViewEnemy& view) const;
  void BindCharacterDataToUI(BattleCharacterController& controller,
                             const std::shared_ptr<rx::CompositeDisposable>& owner, SubStatusView& view) const;

  BattleUIView& uiView;
  const CharacterSupplier& supplier;
  BossHateTargetPresenter& bossHate;
  BattleVariationOption option;
  bool isGvg;
};

}  // namespace battle
