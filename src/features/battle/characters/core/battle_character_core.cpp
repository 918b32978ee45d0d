/*
 * Runs one character's model from construction to release. State changes go through the state
 * machine, which reports each entered state to OnStateEntered; there the cut-in tracks are muted
 * or not before the timeline starts. Visibility is a set of reasons in hideFlags, and the model,
 * its effects and the controller's gauges follow from it. A skill stores its target and hit
 * callback after its state has been forced, and OnExecuteSkillCompleted clears them. After
 * Release, forced states and skills are ignored.
 */
#include "features/battle/characters/core/battle_character_core.h"

#include <algorithm>

#include "app/settings/graphics_settings.h"
#include "engine/timeline/timeline_player.h"
#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/characters/core/character_status_effects.h"
#include "features/battle/characters/core/state_machine_command_provider.h"
#include "features/battle/characters/skill_target.h"
#include "features/battle/commands/sequences/possession_effect_controller.h"
#include "figures/actions/state_machine_helper.h"
#include "figures/actions/track_names.h"
#include "figures/effects/weapon_effect.h"
#include "figures/models/face_controller.h"
#include "figures/models/foot_to_ground.h"
#include "figures/presets/battle_settings.h"

namespace battle {
namespace {

// The reasons are joined by bitwise operations in hideFlags, so several can hold at the same time.
constexpr uint32_t HideBit(ModelHideType reason) { return static_cast<uint32_t>(reason); }

// Adds an agent to models that come without one, because CharacterMove takes a reference and so
// needs an existing object.
engine::NavAgent& AgentOf(const figures::CharacterComponentReference& parts) {
  engine::NavAgent* const agent = parts.GetNavMeshAgent();
  return agent ? *agent : parts.Object().Add<engine::NavAgent>();
}

bool HasCutinCamera(const figures::State& state) {
  return state.timeline && std::ranges::any_of(state.timeline->tracks, [](const engine::TimelineTrackPtr& track) {
           return track->name == figures::kFixedSkillCameraTrackName;
         });
}

}  // namespace

// parts.data is moved into the member first, so later initializers must read data and not
// parts.data. parts.model is a reference and stays usable throughout.
BattleCharacterCore::BattleCharacterCore(BattleCharacterController& controller, CharacterParts parts,
                                         StageEffectInteractor& stageEffect, SpecialMonsterPresenter* specialMonsters)
    : controller(controller),
      data(std::move(parts.data)),
      icon(std::move(parts.icon)),
      model(parts.model),
      effectParent(engine::SceneObject::Make("CharacterEffectParent", parts.model.Parent())),
      componentReference(parts.model.Get<figures::CharacterComponentReference>()),
      renderers(parts.model.Get<figures::MeshRendererController>()),
      stateMachine(std::move(parts.stateMachine)),
      contactArea(std::move(parts.contactArea)),
      aim(ModelLocator().GetLocation(figures::LocationType::Head), componentReference->GetBoneController()),
      direction(parts.model),
      moving(controller, AgentOf(*componentReference)),
      effectController(*this, data->id, controller.Deck()->types) {
  // Comes before the subscription and the status effects, so that these start with a model whose
  // face and bones are set up.
  SetUpModel();
  figures::StateMachineHelper::SetProvider(
      stateMachine->Director(),
      std::make_shared<StateMachineCommandProvider>(controller, *this, stageEffect, specialMonsters));
  subscriptions << stateMachine->ObserveStateChanged().Subscribe([this](auto* state) { OnStateEntered(*state); });
  statusEffects = std::make_unique<CharacterStatusEffects>(*this);
  possessionEffects =
      std::make_unique<battle::PossessionEffectController>(*data, controller.Deck()->types, stageEffect);
}

BattleCharacterCore::~BattleCharacterCore() { Release(); }

void BattleCharacterCore::SetUpModel() {
  if (auto* const forms = componentReference->GetFormChangeView()) forms->SetMeshRendererController(*renderers);

  faceController = model->GetOrAdd<figures::FaceController>();
  faceController->Setup(model.Get(), renderers.Get());
  if (!data->IsMonster()) faceController->SetAutomaticPatterns(0, 0);

  const auto& graphics = app::GraphicsSettings::Tier();
  if (graphics.enableFootIK) {
    // On tiers without foot IK this handle stays null, which SetFootToGroundEnable allows for.
    footToGround = model->Add<figures::FootToGround>();
    footToGround->modelLocator = ModelLocator();
  }
  if (engine::BoneController* const bones = componentReference->GetBoneController()) {
    bones->SetEnabled(graphics.EnableIK());
    for (auto& motor : bones->footGroundMotors) motor.enabled = graphics.enableFootIK;
  }
}

// Disposing the subscriptions comes first because it is what makes IsReleased true. From then on a
// nested Release returns at once, OnStateEntered no longer runs, and SetVisibleModel leaves the
// renderers alone while the rest is taken down.
void BattleCharacterCore::Release() {
  if (IsReleased()) return;
  subscriptions.Dispose();
  possessionEffects.reset();
  statusEffects.reset();
  stateMachine->Stop();  // lets a running action undo its changes to other characters
  stateMachine->StopAllEffect();
  effectController.Release();
  OnExecuteSkillCompleted();  // the targets may include this character's controller
  // The handle is weak: the scene may have destroyed the model already. Effects are detached
  // before Destroy, while their locations still exist.
  if (model) {
    renderers->Release();
    ModelLocator().DetachEffects();
    model->Destroy();
  }
  if (effectParent) effectParent->Destroy();
}

// Sets or clears one reason and leaves the others. If reasons with the bits 1 and 2 are set, the
// flags are 3; showing for the first leaves 2, so the model stays hidden.
void BattleCharacterCore::SetVisibleModel(bool visible, ModelHideType reason) {
  const uint32_t flags = visible ? hideFlags & ~HideBit(reason) : hideFlags | HideBit(reason);
  // exchange stores the new flags and returns the old ones, so the flags are kept even if there is
  // no model to update. Any change of flags applies, not just a change between visible and hidden,
  // because the gauges depend on which reason is left.
  if (std::exchange(hideFlags, flags) != flags && !IsReleased() && model) ApplyVisibility();
}

// The controller is shared by all characters of the deck. A character hidden by Switch is waiting,
// so it must not change the controller's Hidden, which concerns the active one.
void BattleCharacterCore::ApplyVisibility() {
  if (IsVisible())
    renderers->Show();
  else
    renderers->Hide();
  // Attached effects continue while the character is hidden. A scale of 0 would make their positions impossible to
  // compute.
  constexpr float kUnseenScale = 1e-4f;
  effectParent->Transform().SetLocalScale(glm::vec3(IsVisible() ? 1 : kUnseenScale));

  // A character that only its own skill hides keeps its gauges and labels.
  if (controller.InBattle() && !IsHideFlag(ModelHideType::Switch))
    controller.Hidden(!IsVisible() && hideFlags != HideBit(ModelHideType::SkillSelf));
}

bool BattleCharacterCore::IsHideFlag(ModelHideType reason) const {
  // A reason made of several bits counts as set only if all of them are.
  return (hideFlags & HideBit(reason)) == HideBit(reason);
}

// Looking at targets needs both an active character and a graphics tier that allows it.
void BattleCharacterCore::EnableSwitch(bool isActive) {
  SetVisibleModel(isActive, ModelHideType::Switch);
  aim.Enable(isActive && app::GraphicsSettings::Tier().enableLookAt);
}

std::string BattleCharacterCore::CurrentStateName() const {
  const figures::State* const state = stateMachine->CurrentState();
  return state ? state->name : "";
}

bool BattleCharacterCore::IsDefaultState() const {
  return IsState(CharacterState::Idle) || IsState(CharacterState::Illness) || IsState(CharacterState::IllnessStone);
}

// The order matters: a model without an Illness state stands in Idle whatever its ailment, and
// stone goes before the other ailments. IllnessStone needs its own state too, as ShouldStone
// checks.
CharacterState BattleCharacterCore::GetCurrentDefaultState() const {
  if (!HasState(CharacterState::Illness)) return CharacterState::Idle;
  if (ShouldStone()) return CharacterState::IllnessStone;
  return data->IsIllnessAilment() ? CharacterState::Illness : CharacterState::Idle;
}

// A death is done when the fall has played to its end, when the character lies, or when its model
// was hidden because it can't lie.
bool BattleCharacterCore::IsDoneDeadState() const {
  return (IsDownStartState() && stateMachine->IsDoneCurrentState()) || IsDownState() || IsHideFlag(ModelHideType::Dead);
}

// Checks IsReleased first, since a released core's state machine has been stopped.
void BattleCharacterCore::ForceState(CharacterState state) {
  if (!IsReleased() && HasState(state)) stateMachine->ChangeStateForce(figures::StateName(state));
}

// nameOf gives either the falling or the lying name for a DeadType. A model without the state of
// its own type gets the name for Normal, which it may lack as well, so callers must still check
// HasState.
std::string BattleCharacterCore::StateOfDeadType(const char* (*nameOf)(DeadType)) const {
  const std::string own = nameOf(data->types.deadType);
  return HasState(own) ? own : nameOf(DeadType::Normal);
}

// Without a falling state the character goes directly to its final pose.
void BattleCharacterCore::OnDeadStart() {
  const std::string falling = StateOfDeadType(DeadTypeData::GetDownStartStateName);
  if (!HasState(falling)) return OnDead();
  stateMachine->ChangeStateForce(falling);
}

void BattleCharacterCore::OnDead() {
  const std::string lying = StateOfDeadType(DeadTypeData::GetDownStateName);
  // Hiding for the reason Dead also makes IsDoneDeadState true, and OnRevive shows the model again
  // for the same reason.
  if (!HasState(lying)) return HideModel(ModelHideType::Dead);
  stateMachine->ChangeStateForce(lying);
}

// Called before the timeline of the state starts.
void BattleCharacterCore::OnStateEntered(const figures::State& state) {
  // Down states keep the present alpha, so a body that has faded doesn't reappear. Entering any
  // other state restores it.
  if (!IsDownState()) renderers->RestoreMaterialAlpha();
  const bool showsCutin = ShouldPlaySkillCutinDirection();
  // Muting is set anew for each state, in both directions, because the director would otherwise
  // keep the setting of the state before.
  for (const char* const track : figures::kCutInTrackNames) stateMachine->Director().SetMuted(track, !showsCutin);
  // A skill whose timeline has no fixed camera track emits nothing, even when cut-ins are allowed.
  if (showsCutin && HasCutinCamera(state)) skillCutIn.OnNext({});
}

void BattleCharacterCore::OnExecuteSkill(std::shared_ptr<SkillTarget> target, std::function<void()> onHit) {
  if (IsReleased()) return;
  // Has to be set before the state change, because ShouldPlaySkillCutinDirection is asked during
  // it and skillTarget is stored only afterwards.
  shouldMuteCutinSkillTarget = !target->IsSkillCutinTarget();
  // Changing the state completes the previous skill, which clears `skillTarget` and `hitAction`.
  stateMachine->ChangeStateForce(target->StateName());
  skillTarget = std::move(target);
  hitAction = std::move(onHit);
  stateMachine->ExecuteSuperArmorCommand(true);
}

// Can be called when no skill is running or more than once. Dropping the target and the callback
// also drops whatever they hold.
void BattleCharacterCore::OnExecuteSkillCompleted() {
  shouldMuteCutinSkillTarget = false;
  hitAction = nullptr;
  skillTarget = nullptr;
}

void BattleCharacterCore::Hit() {
  // Calls a copy, because the hit may end the skill and clear `hitAction`.
  if (const auto action = hitAction) action();
}

// The first rule that applies decides. A model without a cutscene camera shows none, an appearance
// shows it even if the skill is muted, and a target can refuse it. After that the player's deck
// follows its option, and on other decks only bosses show cut-ins.
bool BattleCharacterCore::ShouldPlaySkillCutinDirection() const {
  if (!componentReference || !componentReference->GetCutsceneCameraAnimator()) return false;
  if (IsState(CharacterState::Appear) || IsState(CharacterState::Appear01)) return true;
  if (shouldMuteCutinSkillTarget) return false;
  if (skillTarget && IsState(skillTarget->StateName()) && !skillTarget->IsSkillCutinTarget()) return false;
  return controller.Deck()->IsPlayer() ? controller.Options().isPlayerPlayCutinCamera : data->IsBoss();
}

void BattleCharacterCore::StopAilmentState() {
  // The status effects are gone after Release, and then there is nothing to stop.
  if (statusEffects) statusEffects->StopAilment();
}

void BattleCharacterCore::OnSkillCotImmediateShorten() {
  const auto& settings = figures::BattleSettings::Settings();
  PlayEffect({.id = settings.cotImmediateShortenEffectId,
              .trigger = settings.cotImmediateShortenTrigger,
              .stopTrigger = settings.cotImmediateShortenStopTrigger,
              .position = figures::LocationType::EffectSpineCenter});
}

void BattleCharacterCore::SetWeaponEffect() {
  std::shared_ptr<figures::WeaponEffect> glow =
      figures::WeaponEffect::RequestWeaponEffect({.weaponType = data->weapon.type,
                                                  .level = data->weapon.effectLevel,
                                                  .useWeaponEffectType = data->weapon.useWeaponEffectType,
                                                  .originator = data->id,
                                                  .isPlayer = true,
                                                  .isAlly = true},
                                                 *effectParent, ModelLocator());
  // The subscriptions own the glow through this function, so it ends with Release. The lambda is
  // mutable because reset changes its captured pointer.
  subscriptions << [glow = std::move(glow)]() mutable { glow.reset(); };
}

// Switching off works on each graphics tier, while switching on has an effect only if the tier
// allows cloth animation.
void BattleCharacterCore::EnableClothAnimation(bool enable) {
  engine::BoneController* const bones = componentReference->GetBoneController();
  if (!bones) return;
  for (auto& motor : bones->chainDragMotors)
    motor.enabled = enable && app::GraphicsSettings::Tier().enableClothAnimation;
}

void BattleCharacterCore::SetFootToGroundEnable(bool enable) {
  if (footToGround) footToGround->SetEnabled(enable);
}

void BattleCharacterCore::SetTimeScale(float scale) {
  stateMachine->SetTimeScale(scale);
  if (faceController) faceController->SetTimeScale(scale);
}

// Asks the controller, so the result is not necessarily the last value given to SetTimeScale.
float BattleCharacterCore::TimeScale() const { return controller.GetTimeScale(); }

}  // namespace battle
