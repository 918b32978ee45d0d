/*
 * Runs a melee attacker to its target and back, as coroutines that the character's `moveState`
 * owns. Approach and Return first cancel the previous move, then store the new destination and the
 * cancel action, and start the coroutine last, because it and the cancel action rely on those
 * values. A completed move emits the character's id, while a cancelled one lands the character at
 * the stored destination.
 */
#include "features/battle/sequence/presenters/melee_moves.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "features/battle/state/rules/movement/move_presets.h"
#include "realtime/service/realtime_client.h"

namespace battle {
namespace {

// The move plays on all clients, but only the master client emits, so that the server gets one
// report instead of one per player.
void ReportEnd(const BattleCharacterController& owner, rx::Subject<int16_t>& trigger) {
  if (owner.moveState.isWaveEnd || owner.Data().IsInactivityOnServer()) return;
  if (realtime::RealtimeClient::Current().IsMasterClient()) trigger.OnNext(owner.GetId());
}

void LandOnDestination(BattleCharacterController& owner) {
  owner.ActiveCharacter().SetFootToGroundEnable(true);
  owner.SetBasePosition(owner.moveState.moveTargetPosition);
  if (!owner.Data().IsDead()) owner.OnArriveStage();
  owner.WarpNavMeshAgent();
}

}  // namespace

void MeleeMoves::Approach(BattleCharacterController& owner, const ControllerPtr& target) {
  owner.moveState.Cancel();
  if (owner.Data().IsDead()) return;
  // Frees the place held at the previous target before a new one is requested, so that the
  // character doesn't block two.
  owner.ContactArea().ReleaseMeleePositon();
  owner.targetController = target;
  owner.moveState.moveTargetPosition = owner.ContactArea().GetMeleePositon(target->ContactArea());
  owner.moveState.cancelAction = [&owner] { LandOnDestination(owner); };
  owner.moveState.moveDisposer = MoveToTarget(owner).Owned();
}

engine::Task<> MeleeMoves::MoveToTarget(BattleCharacterController& owner) {
  const auto& presets = CharacterMoveParamaterPrisets::Get();
  const glm::vec3 destination = owner.moveState.moveTargetPosition;
  const auto report = [this, &owner] { ReportEnd(owner, moveEndTrigger); };
  if (owner.ActiveCharacter().HasState(CharacterState::Dash)) {
    owner.OnDash();
    // A dash reports its end early, so that the server's answer arrives in time.
    co_await owner.DashAttackToTarget(destination, report, presets.dashTime);
  } else {
    owner.OnMoveStage();
    co_await owner.MoveToTarget(destination, presets.runTime);
    report();
  }

  // The target is held weakly and may have gone during the run, so it is locked only after the
  // wait.
  if (const auto target = owner.targetController.lock()) {
    owner.Direction().TurnTo(owner.Direction().GetDirectionToPosition(target->waveInitializePosition), 1);
  } else {
    engine::LogWarning(engine::Format("Move target character is null. id:{0}.", owner.GetId()));
  }
}

void MeleeMoves::Return(BattleCharacterController& owner) {
  owner.moveState.Cancel();
  owner.ContactArea().ReleaseMeleePositon();
  owner.targetController.reset();
  if (owner.Data().IsDead()) return;
  owner.moveState.moveTargetPosition = owner.waveInitializePosition;
  owner.moveState.cancelAction = [&owner] { LandOnDestination(owner); };
  owner.moveState.deadCancelAction = [&owner] { owner.ActiveCharacter().SetFootToGroundEnable(true); };
  owner.moveState.moveDisposer = BackToHome(owner).Owned();
}

engine::Task<> MeleeMoves::BackToHome(BattleCharacterController& owner) {
  owner.OnBackStep();
  co_await owner.BackToTarget(owner.waveInitializePosition, std::function<void()>(),
                              CharacterMoveParamaterPrisets::Get().backStepTime);
  // The character is home, so a later Cancel must not land it a second time.
  owner.moveState.cancelAction = nullptr;
  owner.moveState.deadCancelAction = nullptr;
  ReportEnd(owner, returnEndTrigger);
}

void MeleeMoves::EndWave(BattleCharacterController& owner) {
  // Stops the run, because the server won't send the skill that would end it.
  if (owner.IsState(CharacterState::Run)) owner.moveState.Cancel();
  // A back step continues to its end, but ReportEnd sees this flag and stays silent.
  owner.moveState.isWaveEnd = true;
}

}  // namespace battle
