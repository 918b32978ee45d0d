/*
 * Loads a character with its state machine and runs it outside battle. LoadCharacterAsync waits
 * for the assets, builds the model hidden and returns it with the machine in a context.
 * MenuCharacterController takes that context, shows the model, sets up bones and face, and forces
 * the idle state. Timeline commands come back to it through StateMachineCommandProvider, and its
 * destructor stops the machine before destroying the model.
 */
#include "features/common/icons/avatar/menu_character.h"

#include "app/settings/graphics_settings.h"
#include "figures/actions/model_command_provider.h"
#include "figures/models/character_model_utility.h"
#include "figures/models/face_controller.h"
#include "figures/models/foot_to_ground.h"
#include "figures/models/mesh_renderer_controller.h"

namespace common {
namespace {

using figures::CharacterState;

// Answers timeline commands for a menu character: battle queries get false or null, while time
// scale and flashes are passed on. It keeps a plain reference to the controller and must not be
// called after the controller is gone; the screen is held weakly and may disappear earlier.
class StateMachineCommandProvider final : public figures::ModelCommandProvider {
 public:
  StateMachineCommandProvider(MenuCharacterController& parent, engine::Weak<IStateMachineCommandProviderUI> uiView)
      : ModelCommandProvider(parent.GetCharacterTransform(), parent.StateMachine()), parent(parent), uiView(uiView) {}

  bool IsPlayer() override { return false; }
  bool IsAllyMember() override { return false; }
  figures::CutsceneCameraAnimator* GetCutsceneCameraAnimator() override { return nullptr; }
  engine::MeshCollider* GetFootMeshCollider() override { return nullptr; }
  void ExecuteSuperArmorCommand(bool) override {}
  // Goes through the controller and not straight to the state machine, so that the face changes
  // speed as well.
  void SetTimeScale(float scale) override { parent.SetTimeScale(scale); }

  void ScreenFlashEnable(const engine::Color& color, figures::FadeMode mode) override {
    if (uiView) uiView->FlashEnable(color, mode);
  }
  void ScreenFlashDisable() override {
    if (uiView) uiView->FlashDisable();
  }

 private:
  MenuCharacterController& parent;
  const engine::Weak<IStateMachineCommandProviderUI> uiView;
};

}  // namespace

MenuAvatarStateCreator& MenuAvatarStateCreator::Instance() {
  static MenuAvatarStateCreator instance;
  return instance;
}

std::vector<figures::State> MenuAvatarStateCreator::CreateBasic(const figures::StateAssets& assets) {
  const figures::StateTransition toIdle(CharacterState::Idle, figures::StateTransition::Always);
  return figures::State::Create(assets, {{figures::StateName(CharacterState::Entry), {toIdle}}});
}

engine::Task<MenuCharacterStateContext> MenuCharacterCreator::LoadCharacterAsync(
    figures::ComposerPtr composer, engine::Weak<engine::SceneObject> parent, figures::IStateCreator* stateCreator) {
  // All parts are requested before the first wait, so no request is held back until another has
  // loaded.
  const auto loader = composer->LoadModel();
  const auto base = composer->LoadBaseState();
  const auto unique = composer->LoadBaseStateUnique();
  co_await loader->WaitLoad();
  co_await base->WaitLoad();
  // The unique states are optional; without them, Merge below receives a null pointer.
  if (unique) co_await unique->WaitLoad();
  // The parent can disappear during any of the waits, so it is checked after the last one, just
  // before it is used.
  if (!parent) throw engine::Cancelled();

  base->Create();
  engine::SceneObject& model = loader->Create(parent.Get());
  model.SetActive(false);
  // The callback does nothing; its captures matter. They keep the loaders alive as long as the
  // model's subscriptions hold it.
  model.Subscriptions() << rx::Disposable([loader, base, unique] {});
  // The model must carry this component, as it is used without a check here and in the controller.
  const auto& parts = *model.Get<figures::CharacterComponentReference>();
  figures::CharacterModelUtility::SetupShadow(parts, figures::DamageTargetPositionType::Human);

  const figures::StateAssets states = figures::MergeBaseState::Merge(*base, unique.get());
  auto& director = model.Add<engine::TimelinePlayer>();
  MenuCharacterStateContext context{model,
                                    figures::StateMachineHelper::CreateWithSkill(*stateCreator, director, states)};
  figures::StateMachineHelper::BindTracks(director, parts.GetCutsceneCameraAnimator(), model, states);
  co_return context;
}

MenuCharacterController::MenuCharacterController(MenuCharacterStateContext context, Options options)
    : model(context.model), stateMachine(std::move(context.stateMachine)), options(options) {
  model->SetActive(true);
  SetUpBones();
  faceController = model->GetOrAdd<figures::FaceController>();
  faceController->Setup(model.Get(), model->Get<figures::MeshRendererController>());
  faceController->SetAutomaticPatterns(0, 0);
  // Set before the first state starts, so that commands from the idle timeline already find their
  // provider.
  figures::StateMachineHelper::SetProvider(stateMachine->Director(),
                                           std::make_shared<StateMachineCommandProvider>(*this, options.uiView));
  // Enters idle directly instead of passing through Entry.
  stateMachine->ChangeStateForce(figures::StateName(CharacterState::Idle));
  SetWeaponEffect();
}

MenuCharacterController::~MenuCharacterController() {
  ResetWeaponEffect();
  // The model may have been destroyed with its parent. The steps below reach the renderers and
  // effects through it, so they also have to come before Destroy.
  if (!model) return;
  stateMachine->Stop();
  stateMachine->StopAllEffect();
  if (auto* const renderers = model->Get<figures::MeshRendererController>()) renderers->Release();
  ComponentReference().GetEffectLocation().DetachEffects();
  model->Destroy();
}

figures::CharacterComponentReference& MenuCharacterController::ComponentReference() const {
  return *model->Get<figures::CharacterComponentReference>();
}

void MenuCharacterController::SetUpBones() {
  const auto& graphics = app::GraphicsSettings::Tier();
  // Depends on the graphics tier alone: isBoneControllerEnable doesn't affect it, nor does a
  // missing bone controller.
  if (graphics.enableFootIK)
    model->Add<figures::FootToGround>().modelLocator = ComponentReference().GetEffectLocation();
  engine::BoneController* const bones = ComponentReference().GetBoneController();
  if (!bones) return;
  // Needs both the option and the tier: with the option off, the bones stay disabled even where IK
  // is available.
  bones->SetEnabled(options.isBoneControllerEnable && graphics.EnableIK());
  for (auto& motor : bones->footGroundMotors) motor.enabled = graphics.enableFootIK;
  for (auto& motor : bones->lookAtMotors) motor.enabled = false;
}

void MenuCharacterController::SetActiveModel(bool isActive) {
  if (!isActive) {
    // Effects end while the model is still active. The weapon's is discarded here and requested
    // anew after the model is shown again.
    ResetWeaponEffect();
    stateMachine->StopAllEffect();
  }
  model->SetActive(isActive);
  if (isActive) SetWeaponEffect();
}

void MenuCharacterController::SetTimeScale(float scale) {
  stateMachine->SetTimeScale(scale);
  // The face keeps a time scale of its own and would otherwise run on at the old speed.
  if (faceController) faceController->SetTimeScale(scale);
}

void MenuCharacterController::SetWeaponEffect() {
  // Releases the old effect before the new one is requested; the assignment below alone would let
  // both exist for a moment. It also leaves no effect behind when there is no weapon.
  ResetWeaponEffect();
  if (!options.weapon) return;
  figures::WeaponEffectRequest request = *options.weapon;
  // Both flags are set on a copy, whatever the caller passed, and the stored options stay
  // unchanged.
  request.isPlayer = true;
  request.isAlly = true;
  weaponEffect = figures::WeaponEffect::RequestWeaponEffect(request, *model, ComponentReference().GetEffectLocation());
}

}  // namespace common
