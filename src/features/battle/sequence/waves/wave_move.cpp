#include "features/battle/sequence/waves/wave_move.h"

#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/sequence/waves/battle_time.h"
#include "features/battle/state/rules/movement/wave_move_setting_data.h"
#include "figures/models/mesh_renderer_controller.h"
#include "figures/presets/battle_settings.h"

namespace battle {
namespace {

using engine::Task;

Task<> FadeAnimation(BattleCharacterController& ally, float from, float to) {
  return AnimateInBattleTime(figures::BattleSettings::Settings().allyWarpToDeadFadeDuration,
                             [&ally, from, to](float progress) {
                               if (!ally.IsReleased())
                                 ally.MeshRendererController().Fade(0, glm::mix(from, to, progress));
                             });
}

Task<> WaveMoveToTarget(BattleCharacterController& ally, glm::vec3 target) {
  ally.isWaveMove = true;
  const bool isAirDash = ally.CanAirDash(false);
  if (!ally.IsPlayer()) co_await BattleSeconds(WaveMoveSettingData::Get().GetPlayerPrecedingTime(isAirDash));
  if (ally.IsReleased()) {  // the player has retired meanwhile
    ally.isWaveMove = false;
    co_return;
  }

  BattleCharacterCore& core = ally.ActiveCharacter();
  if (isAirDash) {
    core.ForceState(CharacterState::WaveMoveAirDash);
    co_await core.Moving().WaveAirDashMoveTo(target, [&core] { core.ForceState(CharacterState::WaveMoveAirDashEnd); });
  } else {
    core.ForceState(CharacterState::Run);
    co_await core.Moving().WaveMoveTo(target);
    core.ForceState(CharacterState::RunEnd);
  }
  ally.isWaveMove = false;
}

Task<> PlayDeadMoveEffect(BattleCharacterController& ally) {
  co_await engine::Until([&ally] { return ally.IsReleased() || ally.IsDoneDeadState() || !ally.Data().IsDead(); });
  co_await FadeAnimation(ally, 1, 0);
  ally.HideModel(ModelHideType::Move);
}

Task<> WarpToDeadCharacter(BattleCharacterController& ally, StageMarker slot) {
  WaveMove::Place(ally, slot);
  ally.ShowModel(ModelHideType::Move);
  co_await FadeAnimation(ally, 0, 1);
}

Task<> WarpToStoneCharacter(BattleCharacterController& ally, StageMarker slot) {
  const auto& settings = WaveMoveSettingData::Get();
  WaveMove::Place(ally, slot);
  ally.HideModel(ModelHideType::Move);
  ally.PlayEffect({.id = settings.stoneWarpEffectId.Get(),
                   .trigger = settings.stoneWarpEffectTrigger,
                   .position = figures::LocationType::EffectSpineCenter});
  co_await BattleSeconds(settings.stoneWarpDelay);
  ally.ShowModel(ModelHideType::Move);
}

Task<> WaveBackToInitializePostion(BattleCharacterController& ally) {
  constexpr float kTurnSpeed = 0.15f;
  const auto& settings = WaveMoveSettingData::Get();
  co_await engine::Until([&ally] { return ally.IsDefaultState(); });
  if (glm::distance(ally.waveInitializePosition, ally.GetBasePosition()) < settings.returnPositionDistance) co_return;
  co_await BattleSeconds(settings.returnPositionDelay.Get().Draw());
  if (ally.Data().IsDead()) co_return;

  const glm::vec3 away = HorizontalDirection(ally.GetBasePosition() - ally.waveInitializePosition);
  const auto turn = ally.Direction().TurnToAsync(away, kTurnSpeed);
  ally.moveState.Release();
  ally.OnBackStep();
  co_await ally.BackToTarget(ally.waveInitializePosition, settings.returnPositionTime.Get().Draw(), 1.f);
}

}  // namespace

Task<> WaveMove::Leave(ControllerPtr ally, StageMarker slot) {
  constexpr float kTurnSpeed = 0.1f;
  if (ally->Data().IsIllnessStone()) co_return;
  if (ally->Data().IsDead()) {
    co_await PlayDeadMoveEffect(*ally);
    co_return;
  }
  co_await WaveMoveToTarget(*ally, slot.position);
  co_await ally->Direction().TurnToAsync(slot.Direction(), kTurnSpeed);
}

void WaveMove::WarpIfNotMoved(BattleCharacterController& ally, const StageMarker& slot) {
  if (ally.Data().IsIllnessStone()) {
    ally.GetModelDisposer() << WarpToStoneCharacter(ally, slot).Owned();
  } else if (ally.Data().IsDead() || ally.ActiveCharacter().IsHideFlag(ModelHideType::Move)) {
    ally.GetModelDisposer() << WarpToDeadCharacter(ally, slot).Owned();
  }
}

void WaveMove::Place(BattleCharacterController& ally, const StageMarker& slot) {
  ally.SetBasePosition(slot.position);
  ally.Direction().TurnTo(slot.Direction(), 1);
  ally.WarpNavMeshAgent();
}

rx::Disposable WaveMove::RequestEndWaveBattle(BattleCharacterController& ally) {
  if (ally.Data().hp.IsEmpty() || ally.Data().IsIllnessStone()) return {};
  if (ally.IsState(CharacterState::Cast)) ally.OnCastCancel();
  const rx::Disposable steppingBack = WaveBackToInitializePostion(ally).Owned();
  ally.GetModelDisposer() << steppingBack;
  return steppingBack;
}

}  // namespace battle
