/*
 * Adds the entrance and the aftermath of death to a character. A death in battle publishes the
 * drops and starts a task that hides the model after its animation, whereas OnDead hides it at
 * once and publishes nothing. The task is held in `afterDead`, so that a revival can stop it.
 */
#include "features/battle/characters/enemy_battle_character_controller.h"

#include "engine/task/waits.h"

namespace battle {

engine::Task<> EnemyBattleCharacterController::OnAppear(std::function<void(const BattleCharacterData&)> startAction,
                                                        std::function<void()> endAction, bool isExtra) {
  BattleCharacterCore& core = ActiveCharacter();
  // Appear01 is used only for an extra entrance and only if the model has it; otherwise Appear is
  // tried.
  const auto entrance =
      isExtra && core.HasState(CharacterState::Appear01) ? CharacterState::Appear01 : CharacterState::Appear;
  if (!core.ComponentReference().GetCutsceneCameraAnimator() || !core.HasState(entrance)) co_return;

  if (startAction) startAction(core.Data());
  core.ForceState(entrance);
  co_await engine::Until(
      [&] { return core.IsReleased() || !core.IsState(entrance) || core.StateMachine().IsDoneCurrentState(); });
  if (endAction) endAction();
  // The wait also ends when another state takes over, for example a death. Idle is forced only if
  // the entrance is still current, so that state isn't overwritten.
  if (core.IsState(entrance)) core.ForceState(CharacterState::Idle);
}

void EnemyBattleCharacterController::OnDeadStart(uint8_t deckIndex) {
  BattleCharacterController::OnDeadStart(deckIndex);
  ReserveDropItem();
  if (!IsActiveIndex(deckIndex)) return;  // waiting characters are invisible
  SetInformationUiVisible(false);
  afterDead = HideModelAfterDead(deckIndex).Owned();
  // The task holds a reference to the core, so it must also end when the models are disposed of.
  GetModelDisposer() << afterDead;
}

// Hides the dead enemies of a battle that the player returns to.
void EnemyBattleCharacterController::OnDead(uint8_t deckIndex) {
  BattleCharacterController::OnDead(deckIndex);
  if (IsActiveIndex(deckIndex)) SetInformationUiVisible(false);
  HideFallen(GetCharacter(deckIndex));
}

void EnemyBattleCharacterController::OnRevive(uint8_t deckIndex) {
  if (IsActiveIndex(deckIndex)) {
    // Stops the pending task first, or it could hide the revived character.
    afterDead.Dispose();
    SetInformationUiVisible(true);
  }
  BattleCharacterController::OnRevive(deckIndex);
}

void EnemyBattleCharacterController::ReserveDropItem() {
  // The exchange leaves an empty list, so no box is published twice. A later call publishes an
  // empty list.
  events.dropItems.OnNext(std::exchange(reserveDropBoxColors, {}));
}

engine::Task<> EnemyBattleCharacterController::HideModelAfterDead(uint8_t deckIndex) {
  BattleCharacterCore& core = GetCharacter(deckIndex);
  co_await engine::Until([&core] { return core.IsDownStartState(); });
  co_await engine::Until([&core] { return core.IsDoneDeadState(); });
  // Effects are detached before the model is hidden, so that they don't vanish with it.
  core.StateMachine().DetachEffectFromParentForce();
  core.ModelLocator().DetachEffects();
  HideFallen(core);
}

void EnemyBattleCharacterController::HideFallen(BattleCharacterCore& core) {
  if (core.Data().types.deadType == DeadType::Normal) core.HideModel(ModelHideType::Dead);
}

}  // namespace battle
