// One character of a deck in the scene: its data, model, state machine, movement and effects.

#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/graphics/texture.h"
#include "engine/rx/subject.h"
#include "features/battle/characters/core/character_effect_controller.h"
#include "features/battle/characters/motion/character_direction.h"
#include "features/battle/characters/motion/character_move.h"
#include "features/battle/characters/motion/contact_area.h"
#include "features/battle/state/rules/battle_character_data.h"
#include "figures/actions/state_machine.h"
#include "figures/models/character_component_reference.h"
#include "figures/models/mesh_renderer_controller.h"

namespace figures {
class FaceController;
class FootToGround;
}  // namespace figures

namespace battle {

class BattleCharacterController;
class CharacterStatusEffects;
class PossessionEffectController;
class SkillTarget;
class SpecialMonsterPresenter;
class StageEffectInteractor;
using figures::CharacterState;
using figures::ModelHideType;

// The parts from which a core is built. The core owns the model.
struct CharacterParts {
  CharacterPtr data;
  // Must already carry a CharacterComponentReference and a MeshRendererController, which the
  // constructor looks up and uses without a check.
  engine::SceneObject& model;
  std::unique_ptr<figures::StateMachine> stateMachine;
  std::unique_ptr<IContactArea> contactArea;
  engine::TexturePtr icon = nullptr;
};

// The core owns its state machine and contact area, but holds the scene's objects by weak handles,
// since the scene can destroy them first. It keeps a plain reference to its controller, which must
// therefore outlive it.
class BattleCharacterCore final : public ICharacterEffectDataProvider {
 public:
  BattleCharacterCore(BattleCharacterController& controller, CharacterParts parts, StageEffectInteractor& stageEffect,
                      SpecialMonsterPresenter* specialMonsters);
  // Calls Release, so a core that was not released explicitly still destroys its model.
  ~BattleCharacterCore() override;

  void Release();  // destroys the model; safe to call twice
  // There is no separate flag. Disposing subscriptions for another purpose would make the core
  // count as released.
  bool IsReleased() const { return subscriptions.IsDisposed(); }

  BattleCharacterData& Data() const { return *data; }
  const engine::TexturePtr& Icon() const { return icon; }  // may be null
  // Dereferences a weak handle, so use it only while the model exists. The same holds for the
  // references and locations below that belong to the model.
  engine::SceneObject& Model() const { return *model; }
  figures::CharacterComponentReference& ComponentReference() const { return *componentReference; }
  figures::CharacterEffectLocation& ModelLocator() const { return componentReference->GetEffectLocation(); }
  figures::MeshRendererController& MeshRendererController() const { return *renderers; }
  figures::StateMachine& StateMachine() const { return *stateMachine; }
  IContactArea& ContactArea() const { return *contactArea; }
  battle::PossessionEffectController& PossessionEffectController() const {
    return *possessionEffects;
  }  // valid until Release
  CharacterAim& Aim() { return aim; }
  CharacterDirection& Direction() { return direction; }
  CharacterMove& Moving() { return moving; }
  CharacterEffectController& EffectController() { return effectController; }

  // ---- visibility: the model is visible if there is no reason to hide it
  void ShowModel(ModelHideType reason) { SetVisibleModel(true, reason); }
  // Needs a ShowModel with the same reason to undo it. Calls are not counted: two hides for one
  // reason end with a single show.
  void HideModel(ModelHideType reason) { SetVisibleModel(false, reason); }
  void SetVisibleModel(bool visible, ModelHideType reason);
  bool IsHideFlag(ModelHideType reason) const;
  // Follows from the flags alone, so it also has an answer when the model is gone.
  bool IsVisible() const { return hideFlags == 0; }
  // Shows the deck's active character and hides a waiting one, under the reason Switch, so other
  // reasons to hide it survive the change.
  void EnableSwitch(bool isActive);

  // ---- state
  bool HasState(const std::string& name) const { return stateMachine->HasState(name); }
  // Tells whether the model has this state. Models differ, so check it before relying on a state.
  bool HasState(CharacterState state) const { return HasState(figures::StateName(state)); }
  std::string CurrentStateName() const;  // empty before the first state
  // False for every real state name before the first state, because the current name is then
  // empty.
  bool IsState(const std::string& name) const { return CurrentStateName() == name; }
  bool IsState(CharacterState state) const { return IsState(figures::StateName(state)); }
  bool IsDefaultState() const;
  CharacterState GetCurrentDefaultState() const;  // Idle, Illness or IllnessStone
  // Dying has two phases: the down start state is the fall, and the down state is the lying pose
  // after it.
  bool IsDownStartState() const { return figures::CharacterStateName::IsDownStartStateName(CurrentStateName()); }
  bool IsDownState() const { return figures::CharacterStateName::IsDownStateName(CurrentStateName()); }
  bool IsDoneDeadState() const;
  // Needs both the ailment and a model that has the state for it.
  bool ShouldStone() const { return HasState(CharacterState::IllnessStone) && data->IsIllnessStone(); }
  // Ignores a state for which the model has no timeline.
  void ForceState(CharacterState state);
  // Leaves the change to the state machine, so the state may not follow at once or at all. Use
  // ForceState where it must.
  void RequestState(CharacterState state) { stateMachine->RequestStateChange(figures::StateName(state)); }
  void RequestStateCancel() { stateMachine->RequestStateCancel(); }
  void OnDeadStart();  // plays the fall
  void OnDead();       // lies down; hides the model if it can't lie

  // ---- skills
  void OnExecuteSkill(std::shared_ptr<SkillTarget> target, std::function<void()> onHit);
  void OnExecuteSkillCompleted();
  const std::shared_ptr<SkillTarget>& GetSkillTarget() const { return skillTarget; }  // null if no skill is running
  // Reports one hit of the running skill, and does nothing if no skill has set a callback.
  void Hit();
  bool ShouldPlaySkillCutinDirection() const;
  // Emits on entry to a state whose cut-in camera will really be shown, so muted cut-ins don't
  // reach subscribers.
  rx::Observable<rx::Unit> ObserveSkillCutIn() const { return skillCutIn; }

  // ---- effects and the model's extras
  void PlayEffect(const CharacterEffect& effect) { effectController.PlayAt(effect, *this); }
  void RequestPlayEffectData(const figures::CharacterEffectPresetData& preset) {
    effectController.AddRequestPlayEffect(preset);
  }
  void StopAilmentState();
  void OnSkillCotImmediateShorten();
  void SetWeaponEffect();
  void EnableClothAnimation(bool enable);
  void SetFootToGroundEnable(bool enable);
  // Acts on the state machine and the face. It doesn't store the value, and TimeScale reads the
  // controller's instead.
  void SetTimeScale(float scale);
  engine::SceneObject& EffectParent() const { return *effectParent; }  // its children are hidden with the model

  engine::SceneObject& CharacterTransform() const override { return *model; }
  figures::CharacterSize CharacterSize() const override { return data->characterSize; }
  float EffectScale() const override { return data->targetEffectScale; }
  float TimeScale() const override;
  engine::SceneObject& GetLocation(figures::LocationType type) const override {
    return ModelLocator().GetLocation(type);
  }

 private:
  void SetUpModel();
  void OnStateEntered(const figures::State& state);
  void ApplyVisibility();
  std::string StateOfDeadType(const char* (*nameOf)(DeadType)) const;

  BattleCharacterController& controller;
  const CharacterPtr data;
  const engine::TexturePtr icon;
  // Set in the constructor and destroyed in Release. effectParent is a sibling of the model and
  // not its child, so ApplyVisibility must scale it separately.
  engine::Weak<engine::SceneObject> model, effectParent;
  engine::Weak<figures::CharacterComponentReference> componentReference;
  engine::Weak<figures::MeshRendererController> renderers;
  // Null until SetUpModel has run.
  engine::Weak<figures::FaceController> faceController;
  engine::Weak<figures::FootToGround> footToGround;
  const std::unique_ptr<figures::StateMachine> stateMachine;
  const std::unique_ptr<IContactArea> contactArea;
  CharacterAim aim;
  CharacterDirection direction;
  CharacterMove moving;
  // Members are built in the order of their declaration, so aim, moving and this one must stay
  // below data and componentReference, which their initializers read.
  CharacterEffectController effectController;
  // Built at the end of the constructor and reset early in Release, so it is null before and after
  // that time.
  std::unique_ptr<CharacterStatusEffects> statusEffects;
  std::unique_ptr<battle::PossessionEffectController> possessionEffects;

  // Zero means visible. Change it through SetVisibleModel, which also updates the renderers, the
  // effects and the gauges.
  uint32_t hideFlags = 0;  // bits of ModelHideType
  // This target, the callback and the mute flag below describe one skill and are cleared together
  // in OnExecuteSkillCompleted.
  std::shared_ptr<SkillTarget> skillTarget;
  std::function<void()> hitAction;
  bool shouldMuteCutinSkillTarget = false;
  rx::Subject<rx::Unit> skillCutIn;
  // Also marks the core as released once disposed, and holds the weapon's glow.
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
