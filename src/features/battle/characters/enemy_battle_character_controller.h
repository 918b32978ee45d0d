// An enemy also makes an entrance, drops boxes when it dies, and its body disappears.

#pragma once

#include "features/battle/characters/battle_character_controller.h"

namespace battle {

class EnemyBattleCharacterController final : public BattleCharacterController {
 public:
  using BattleCharacterController::BattleCharacterController;

  // Plays its entrance. Without a cut-scene camera or an entrance state it ends at once and calls neither action.
  engine::Task<> OnAppear(std::function<void(const BattleCharacterData&)> startAction, std::function<void()> endAction,
                          bool isExtra);
  void OnDeadStart(uint8_t deckIndex) override;
  void OnDead(uint8_t deckIndex) override;
  void OnRevive(uint8_t deckIndex) override;
  void ReserveDropItem();  // publishes the reserved boxes, once

 private:
  engine::Task<> HideModelAfterDead(uint8_t deckIndex);
  static void HideFallen(BattleCharacterCore& core);

  rx::Disposable afterDead;
};

}  // namespace battle
