// The functions that the timelines of a battle character call. The model owns this object.

#pragma once

#include "figures/actions/model_command_provider.h"

namespace battle {

class BattleCharacterController;
class BattleCharacterCore;
class SpecialMonsterPresenter;
class StageEffectInteractor;

// Joins one core to its controller behind the interface that timelines call. Three of the members
// are references, so the object can't be assigned, and the controller, the core and the stage
// effects must outlive it.
class StateMachineCommandProvider final : public figures::ModelCommandProvider {
 public:
  // `specialMonsters` is null except for the enemies of a wave.
  StateMachineCommandProvider(BattleCharacterController& parent, BattleCharacterCore& character,
                              StageEffectInteractor& stageEffect, SpecialMonsterPresenter* specialMonsters);

  int16_t GetCharacterId() override;
  bool IsCharacterReleased() override;
  bool IsPlayer() override;
  bool IsAllyMember() override;
  bool ShouldPlayEffect() override;
  std::string GetAvatarVoiceId(int index) override;

  void EnableClothAnimation(bool enable) override;
  void ShowCharacterModel(figures::ModelHideType reason) override;
  void HideCharacterModel(figures::ModelHideType reason) override;

  glm::vec3 GetPosition() override;
  void SetPosition(const glm::vec3& position) override;
  void ResetPosition() override;
  // The name must match the base function letter for letter. Because of `override`, renaming only
  // one of the two stops the build.
  glm::vec3 GetWaveInitailzePosition() override;
  glm::vec3 GetBaseForward() override;
  figures::ICharacterDirection* GetCharacterDirection() override;
  void SetWaveAirMoveStatus(figures::WaveAirDashMoveStatus status) override;

  const figures::ISkillTargets* GetSkillTargets() override;
  void Hit() override;
  rx::Observable<int> ObserveSkillSuccess() override;
  figures::CastEffectType GetCastingSkillCastEffectType() override;
  bool IsPlayingSkillCutIn() override;
  bool ShouldPlaySkillCutinDirection() override;
  // In SpecialMonsterPresenter, such an index counts the monsters carried by one parent, from 0,
  // and an index outside that list is ignored.
  void ChangeMonsterEquipmentState(int index, const std::string& stateName) override;

  float GetTimeScale() override;
  void SetTimeScale(float scale) override;
  void SetTargetTimeScale(float scale) override;

  glm::vec3 GetStageLocation(figures::StageLocationType type, bool onGround) override;
  float GetGroundHeight() override;
  // `excludes` only views the caller's array. Copy the pointers if they are needed after the call
  // returns.
  void HideCharacters(const figures::HideCharacterFlags& flags,
                      std::span<engine::VfxInstance* const> excludes) override;
  void UnhideCharacters() override;
  figures::CameraTargetFlags* GetCharacterCameraTarget() override;
  void SetWinnerCameraZoom(bool isZoom) override;
  void ScreenFlashEnable(const engine::Color& color, figures::FadeMode mode) override;
  void ScreenFlashDisable() override;

 private:
  BattleCharacterController& parent;
  BattleCharacterCore& character;
  StageEffectInteractor& stageEffect;
  // Not owned. Null for allies, gimmicks and decks made by CharacterCreateFlow::CreateAsync, so
  // check it before use.
  SpecialMonsterPresenter* specialMonsters;
  // Weak, so that a remembered target isn't kept alive from here. Lock each entry before use,
  // because its controller may be gone.
  std::vector<std::weak_ptr<BattleCharacterController>> scaledTargets;
};

}  // namespace battle
