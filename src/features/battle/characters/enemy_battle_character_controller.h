// An enemy. In addition to other characters it plays an entrance, drops boxes when it dies, and disappears afterwards.

#pragma once

#include "features/battle/characters/battle_character_controller.h"

namespace battle {

class EnemyBattleCharacterController final : public BattleCharacterController {
 public:
  using BattleCharacterController::BattleCharacterController;

  // Plays the entrance. Without a cut-scene camera or an entrance state it returns at once and calls neither action.
  engine::Task<> OnAppear(std::function<void(const BattleCharacterData&)> startAction, std::function<void()> endAction,
                          bool isExtra);
  void OnDeadStart(uint8_t deckIndex) override;
  void OnDead(uint8_t deckIndex) override;
  void OnRevive(uint8_t deckIndex) override;
  void ReserveDropItem();  // publishes the boxes that were reserved, and forgets them

 private:
  engine::Task<> HideModelAfterDead(uint8_t deckIndex);
  static void HideFallen(BattleCharacterCore& core);

  rx::Disposable afterDead;
};

}  // namespace battle
