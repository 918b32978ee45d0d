// The runs, dashes, jumps, turns and poses of a character.

#include <optional>

#include "engine/task/waits.h"
#include "engine/timeline/timeline_player.h"
#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/state/rules/movement/move_presets.h"
#include "features/battle/state/rules/team_data.h"
#include "figures/presets/battle_settings.h"

namespace battle {
namespace {

// Averages the points that pointOf gives for the targets that are neither released nor on ownId's
// team. Points (0, 0, 0) and (4, 0, 2) give (2, 0, 1). With no such target the result is nullopt,
// which also avoids a division by zero, and the callers then keep their present direction or aim.
template <class PointOf>
std::optional<glm::vec3> CenterOfOpponents(int16_t ownId, const std::vector<ControllerPtr>& targets, PointOf pointOf) {
  glm::vec3 sum(0);
  float count = 0;
  for (const ControllerPtr& target : targets) {
    if (target->IsReleased() || TeamData::IsSameTeam(ownId, target->GetId())) continue;
    sum += pointOf(*target);
    ++count;
  }
  return count > 0 ? std::optional(sum / count) : std::nullopt;
}

}  // namespace

// Runs to target first and turns only after the run has ended. The last turn faces the member
// originalTarget, not the point that was run to.
engine::Task<> BattleCharacterController::MoveToTarget(glm::vec3 target, float time) {
  co_await Moving().RunTo(target, time);
  co_await Direction().TurnToAsync(Direction().GetDirectionToPosition(originalTarget),
                                   CharacterMoveParamaterPrisets::Get().runTurnTime);
}

// The turn is awaited before the dash begins, so the character already faces target when it starts
// to move. onMoveEnd and endDash are separate callbacks: the first belongs to the caller, the
// second ends the Dash state.
engine::Task<> BattleCharacterController::DashAttackToTarget(glm::vec3 target, std::function<void()> onMoveEnd,
                                                             float time) {
  const auto& presets = CharacterMoveParamaterPrisets::Get();
  co_await Direction().TurnAndWaitAsync(Direction().GetDirectionToPosition(target), presets.dashTurnInterpolate,
                                        presets.dashTurnTime);
  // The server may reply to the end of the move with the skill while the dash still plays.
  const auto endDash = [this] {
    if (IsState(CharacterState::Dash)) OnDashEnd();
  };
  co_await Moving().DashTo(target, time, std::move(onMoveEnd), endDash);
}

// Jumps back, reports the landing, then waits for the slide on the ground to finish. onLanded may
// be empty, and it runs before the slide is over, so a caller must not take it as the end of the
// movement.
engine::Task<> BattleCharacterController::BackToTarget(glm::vec3 target, std::function<void()> onLanded, float time) {
  constexpr float kSlideLerp = 0.2f;
  co_await BackToTarget(target, time, CharacterMoveParamaterPrisets::Get().backStepJumpLength.Get());
  if (onLanded) onLanded();
  co_await Moving().WaitForGroundSlide(target, kSlideLerp);
  // DamageShake places the model relative to basePosition, so the new place has to be recorded
  // here, or a later hit would pull the model back to the old one.
  SetBasePosition(target);
  WarpNavMeshAgent();
}

engine::Task<> BattleCharacterController::BackToTarget(glm::vec3 target, float time, float jumpLength) {
  co_await engine::Seconds(CharacterMoveParamaterPrisets::Get().backStepWait);
  // Taken after the wait, so the character that is active at the jump is the one that jumps. The
  // reference is kept for the guard, which must switch the same character's feet back on.
  BattleCharacterCore& jumper = ActiveCharacter();
  jumper.SetFootToGroundEnable(false);
  // Feet stay off the ground correction during the jump. The guard turns it on again when the
  // coroutine's scope ends, also if it ends early.
  const rx::Guard landing([&jumper] { jumper.SetFootToGroundEnable(true); });
  co_await jumper.Moving().JumpTo(target, time, jumpLength);
  OnBackStepEnd();
}

// Uses the opponents' waveInitializePosition, so where they have moved since does not affect the
// direction.
void BattleCharacterController::TurnTowardsTargets(const std::vector<ControllerPtr>& targets, float turnTime) {
  const auto center = CenterOfOpponents(GetId(), targets, [](const auto& one) { return one.waveInitializePosition; });
  if (center) Direction().TurnTo(Direction().GetDirectionToPosition(*center), turnTime);
}

// Unlike TurnTowardsTargets, this takes the present positions of the opponents' aim locations.
void BattleCharacterController::SetCharacterAim(const std::vector<ControllerPtr>& targets) {
  const auto center =
      CenterOfOpponents(GetId(), targets, [](const auto& one) { return one.Aim().Location().Transform().Position(); });
  if (center) Aim().LookAt(*center);
}

// A null target, or one that is not a BattleCharacterController, makes the cast give null and
// resets the aim.
void BattleCharacterController::AimAt(ITargetableCharacter* target) {
  if (const auto* const other = dynamic_cast<BattleCharacterController*>(target))
    Aim().LookAt(other->Aim().Location().Transform().Position());
  else
    Aim().Reset();
}

void BattleCharacterController::OnBackStepEnd() { ActiveCharacter().RequestState(CharacterState::BackStepEnd); }

void BattleCharacterController::OnWin() {
  ActiveCharacter().StopAilmentState();
  Force(CharacterState::Win);
}

void BattleCharacterController::OnLose() {
  constexpr double kSlumpedTime = 0.25;
  ActiveCharacter().StopAilmentState();
  Force(CharacterState::Illness);
  // Comes after Force, so that the time applies to the Illness timeline and the pose begins 0.25
  // into it.
  StateMachine().Director().SetTime(kSlumpedTime);
}

void BattleCharacterController::OnIdleResult() {
  ActiveCharacter().StopAilmentState();
  Force(CharacterState::Idle);
}

void BattleCharacterController::OnMoveIntrudeJoin() {
  const auto& settings = figures::BattleSettings::Settings();
  PlayEffect({.id = settings.intrudeEntryEffectId,
              .trigger = settings.intrudeEntryTrigger,
              .position = figures::LocationType::EffectSpineCenter});
}

void BattleCharacterController::OnBattleIntrudeJoin() {
  SaveInitialOrientation();
  StartWave();
  OnMoveIntrudeJoin();
}

}  // namespace battle
