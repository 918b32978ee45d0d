#include "features/battle/characters/core/state_machine_command_provider.h"

#include <algorithm>

#include "app/asset_names/asset_names.h"
#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/characters/creation/special_monster_presenter.h"
#include "features/battle/characters/skill_target.h"
#include "features/battle/flow/stage/stage_effect_interactor.h"

namespace battle {

StateMachineCommandProvider::StateMachineCommandProvider(BattleCharacterController& parent,
                                                         BattleCharacterCore& character,
                                                         StageEffectInteractor& stageEffect,
                                                         SpecialMonsterPresenter* specialMonsters)
    : ModelCommandProvider(character.Model(), character.StateMachine()),
      parent(parent),
      character(character),
      stageEffect(stageEffect),
      specialMonsters(specialMonsters) {}

int16_t StateMachineCommandProvider::GetCharacterId() { return parent.GetId(); }
bool StateMachineCommandProvider::IsCharacterReleased() { return character.IsReleased(); }
bool StateMachineCommandProvider::IsPlayer() { return parent.Deck()->IsPlayer(); }
bool StateMachineCommandProvider::IsAllyMember() { return parent.Deck()->types.isAllyMember; }

bool StateMachineCommandProvider::ShouldPlayEffect() {
  return figures::Effect::Instance().ShouldPlay(IsPlayer(), !IsAllyMember());
}

std::string StateMachineCommandProvider::GetAvatarVoiceId(int index) {
  const WeaponData& weapon = character.Data().weapon;
  return app::GetAvatarVoiceID(weapon.memberId, weapon.voiceId, static_cast<uint32_t>(index));
}

void StateMachineCommandProvider::EnableClothAnimation(bool enable) { character.EnableClothAnimation(enable); }
void StateMachineCommandProvider::ShowCharacterModel(ModelHideType reason) { parent.ShowModel(reason); }
void StateMachineCommandProvider::HideCharacterModel(ModelHideType reason) { parent.HideModel(reason); }

glm::vec3 StateMachineCommandProvider::GetPosition() { return parent.GetBasePosition(); }
void StateMachineCommandProvider::SetPosition(const glm::vec3& position) { parent.SetBasePosition(position); }
void StateMachineCommandProvider::ResetPosition() { parent.ResetBasePosition(); }
glm::vec3 StateMachineCommandProvider::GetWaveInitailzePosition() { return parent.waveInitializePosition; }
glm::vec3 StateMachineCommandProvider::GetBaseForward() { return parent.InitialForward(); }
figures::ICharacterDirection* StateMachineCommandProvider::GetCharacterDirection() { return &character.Direction(); }

void StateMachineCommandProvider::SetWaveAirMoveStatus(figures::WaveAirDashMoveStatus status) {
  parent.Moving().waveAirDashMoveStatus = status;
}

const figures::ISkillTargets* StateMachineCommandProvider::GetSkillTargets() {
  return character.GetSkillTarget().get();
}
void StateMachineCommandProvider::Hit() { character.Hit(); }
rx::Observable<int> StateMachineCommandProvider::ObserveSkillSuccess() { return parent.ObserveSkillSuccess(); }

figures::CastEffectType StateMachineCommandProvider::GetCastingSkillCastEffectType() {
  return parent.IsState(CharacterState::Cast) ? parent.CastEffectType() : figures::CastEffectType::None;
}

bool StateMachineCommandProvider::IsPlayingSkillCutIn() { return parent.IsPlayingSkillCutin(); }
bool StateMachineCommandProvider::ShouldPlaySkillCutinDirection() { return character.ShouldPlaySkillCutinDirection(); }

void StateMachineCommandProvider::ChangeMonsterEquipmentState(int index, const std::string& stateName) {
  if (specialMonsters) specialMonsters->ChangeMonsterEquipmentState(parent.GetId(), index, stateName);
}

float StateMachineCommandProvider::GetTimeScale() { return parent.GetTimeScale(); }
void StateMachineCommandProvider::SetTimeScale(float scale) { parent.SetTimeScale(scale); }

// Remembers the targets that are slowed down, because the skill may be over when their speed is restored.
void StateMachineCommandProvider::SetTargetTimeScale(float scale) {
  const auto& skill = character.GetSkillTarget();
  if (scale != 1 && skill) {
    const auto& targets = skill->GetUniqueTargets();
    scaledTargets.assign(targets.begin(), std::ranges::find_if(targets, &BattleCharacterController::IsShowingCutin));
  }
  for (const auto& weak : scaledTargets)
    if (const ControllerPtr target = weak.lock()) target->SetTimeScale(scale);
}

glm::vec3 StateMachineCommandProvider::GetStageLocation(figures::StageLocationType type, bool onGround) {
  return stageEffect.GetStageLocation(type, onGround);
}

float StateMachineCommandProvider::GetGroundHeight() { return stageEffect.GetGroundHeight(); }

void StateMachineCommandProvider::HideCharacters(const figures::HideCharacterFlags& flags,
                                                 std::span<engine::VfxInstance* const> excludes) {
  std::vector<int16_t> targetIds;
  if (const auto& skill = character.GetSkillTarget()) {
    for (const ControllerPtr& target : skill->GetUniqueTargets()) targetIds.push_back(target->GetId());
  }
  stageEffect.HideCharacters(parent.GetId(), targetIds, flags, excludes);
}

void StateMachineCommandProvider::UnhideCharacters() { stageEffect.UnhideCharacters(); }
figures::CameraTargetFlags* StateMachineCommandProvider::GetCharacterCameraTarget() { return &parent.cameraFlags; }
void StateMachineCommandProvider::SetWinnerCameraZoom(bool isZoom) { parent.events.isWinnerCameraZoom.OnNext(isZoom); }

void StateMachineCommandProvider::ScreenFlashEnable(const engine::Color& color, figures::FadeMode mode) {
  stageEffect.ScreenFlashEnable(color, mode);
}

void StateMachineCommandProvider::ScreenFlashDisable() { stageEffect.ScreenFlashDisable(); }

}  // namespace battle
