// The interface between timeline commands and the character that plays them. Every function has a default without
// effect, so a character overrides only what it supports. Most derive from ModelCommandProvider.

#pragma once

#include <memory>
#include <span>

#include "engine/rx/observable.h"
#include "engine/scene/scene_object.h"
#include "figures/effects/effect_settings.h"
#include "figures/presets/cast_effect_presets.h"

namespace engine {
class MeshCollider;
class VfxInstance;
}  // namespace engine

namespace figures {

class CharacterEffectLocation;
class CharacterResidentEffectView;
class CutsceneCameraAnimator;
class SharedParameters;

// The blending of a colour over the screen. Additive and Dodge add it, Burn subtracts it.
enum class FadeMode { Default, Additive, Dodge, Burn };

// The reasons for hiding a model. It is visible again when no reason is left.
enum class ModelHideType : uint32_t { Dead = 2, Move = 4, SkillSelf = 8, SkillCutin = 16, Create = 32, Switch = 64 };

enum class WaveAirDashMoveStatus { None, Start, Jump, Dash, Brake, End };

// The characters to hide during a skill's cut-scene.
struct HideCharacterFlags {
  bool hideSelf = false, hideOtherAllies = false, hideTargetAllies = false;
  bool hideTargets = false, hideOtherEnemies = false;
  bool hideEffects = false;

  DATA_FIELDS(hideSelf, hideOtherAllies, hideTargetAllies, hideTargets, hideOtherEnemies, hideEffects)
};

// How the battle camera treats a character: ignore its movement, or keep the last framing.
struct CameraTargetFlags {
  bool isIgnore = false, isStop = false;
};

// The direction that a character faces. Directions are horizontal and normalised.
class ICharacterDirection {
 public:
  virtual ~ICharacterDirection() = default;
  virtual glm::vec3 GetDirection() const = 0;
  virtual glm::vec3 GetDirectionToPosition(const glm::vec3& position) const = 0;
  virtual void TurnTo(const glm::vec3& direction, float interpolate) = 0;
};

// The current state of a skill's target.
struct TargetCharacter {
  int16_t id = 0;
  bool isPlayer = false, isAllyMember = false;
  engine::Weak<CharacterEffectLocation> modelLocator = {};  // null after the character was released
  glm::vec3 basePosition{0}, waveInitialPosition{0};
  DamageTargetPositionType positionType = DamageTargetPositionType::Human;
  CharacterSize size = CharacterSize::Empty;
  float effectScale = 1;
};

// The targets of the current skill.
class ISkillTargets {
 public:
  virtual ~ISkillTargets() = default;
  virtual std::vector<TargetCharacter> UniqueTargets() const = 0;
  virtual std::vector<TargetCharacter> UniqueEnemyTargets() const = 0;  // targets that aren't in the user's team
  // Returns the targets of one hit unit (from 0; -1 for all) to which an operation of that type applies (None for any).
  virtual std::vector<TargetCharacter> ExtractTargets(int unit, OperationType type,
                                                      std::span<const OperationType> ignored) const = 0;
};

// Returned pointers may be null.
class IStateMachineCommandProvider {
 public:
  virtual ~IStateMachineCommandProvider() = default;

  // ---- Identity.
  virtual SharedParameters* GetSharedParameters() { return nullptr; }
  virtual int16_t GetCharacterId() { return 0; }
  virtual bool IsCharacterReleased() { return false; }
  virtual bool IsPlayer() { return true; }
  virtual bool IsAllyMember() { return true; }
  virtual bool ShouldPlayEffect() { return true; }
  virtual std::string GetAvatarVoiceId(int /*index*/) { return {}; }

  // ---- Model.
  virtual CharacterEffectLocation* GetCharacterEffectLocation() { return nullptr; }
  virtual CharacterResidentEffectView* GetCharacterResidentEffect() { return nullptr; }
  virtual CutsceneCameraAnimator* GetCutsceneCameraAnimator() { return nullptr; }
  virtual engine::MeshCollider* GetFootMeshCollider() { return nullptr; }
  virtual void ChangeColor(const engine::Color&) {}
  virtual void Flash(const engine::Color&, float /*time*/) {}
  virtual void Dissolve(int /*materialNo*/, float /*time*/) {}
  virtual void Fade(int /*materialNo*/, float /*alpha*/) {}
  virtual void SetEmission(float /*min*/, float /*max*/, float /*rate*/) {}
  virtual void ReSetEmission() {}
  virtual void SetWeaponVisibility(bool visible);  // logs a warning if unsupported
  virtual void EnableClothAnimation(bool) {}
  virtual void ShowCharacterModel(ModelHideType) {}
  virtual void HideCharacterModel(ModelHideType) {}

  // ---- Position.
  virtual glm::vec3 GetPosition() { return glm::vec3(0); }
  virtual void SetPosition(const glm::vec3&) {}
  virtual void ResetPosition() {}  // returns to the position at the start of the wave
  virtual glm::vec3 GetWaveInitailzePosition() { return glm::vec3(0); }
  virtual glm::vec3 GetBaseForward() { return {0, 0, 1}; }
  virtual ICharacterDirection* GetCharacterDirection() { return nullptr; }
  virtual void SetWaveAirMoveStatus(WaveAirDashMoveStatus) {}

  // ---- Skill.
  virtual const ISkillTargets* GetSkillTargets() { return nullptr; }
  virtual void Hit() {}
  virtual rx::Observable<int> ObserveSkillSuccess() { return {}; }
  virtual CastEffectType GetCastingSkillCastEffectType() { return CastEffectType::None; }
  virtual bool IsPlayingSkillCutIn() { return false; }
  virtual bool ShouldPlaySkillCutinDirection() { return false; }
  virtual void ExecuteSuperArmorCommand(bool) {}
  // Forces a state on one of the monsters that this one carries.
  virtual void ChangeMonsterEquipmentState(int /*index*/, const std::string& /*stateName*/) {}

  // ---- Time.
  virtual float GetTimeScale() { return 1; }
  virtual void SetTimeScale(float) {}
  virtual void SetTargetTimeScale(float) {}

  // ---- Stage, camera and screen.
  virtual glm::vec3 GetStageLocation(StageLocationType, bool /*onGround*/) { return glm::vec3(0); }
  virtual float GetGroundHeight() { return 0; }
  virtual void HideCharacters(const HideCharacterFlags&, std::span<engine::VfxInstance* const> /*excludes*/) {}
  virtual void UnhideCharacters() {}
  virtual CameraTargetFlags* GetCharacterCameraTarget() { return nullptr; }
  virtual void SetWinnerCameraZoom(bool) {}
  virtual void ScreenFlashEnable(const engine::Color&, FadeMode) {}
  virtual void ScreenFlashDisable() {}
};

// A component through which commands find the provider. They stop calling it when the component is destroyed.
class IStateMachineCommandProviderSource {
 public:
  virtual ~IStateMachineCommandProviderSource() = default;
  virtual IStateMachineCommandProvider* CommandProvider() = 0;
};

class CommandProviderSourceComponent : public engine::Component, public IStateMachineCommandProviderSource {
 public:
  void SetCommandProvider(std::shared_ptr<IStateMachineCommandProvider> value) { provider = std::move(value); }
  IStateMachineCommandProvider* CommandProvider() override { return provider.get(); }

 private:
  std::shared_ptr<IStateMachineCommandProvider> provider;
};

}  // namespace figures
