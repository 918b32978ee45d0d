#include "features/battle/characters/battle_character_controller.h"

#include <cmath>

#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/text/format.h"
#include "engine/timeline/timeline_player.h"
#include "figures/presets/battle_settings.h"
#include "figures/time/time_manager.h"

namespace battle {

using engine::Format;

BattleCharacterController::BattleCharacterController(DeckPtr deckData, CharacterOptions options)
    : deck(deckData ? std::move(deckData) : throw engine::ArgumentNull("deck")),
      options(options),
      effectLocation(deck->id) {}

BattleCharacterController::~BattleCharacterController() { Release(); }

void BattleCharacterController::AddCharacter(std::unique_ptr<BattleCharacterCore> added) {
  BattleCharacterCore& core = *characterCores.emplace_back(std::move(added));
  const bool isActive = IsActiveIndex(core.Data().deckIndex);
  if (isActive) {
    activeCharacter = &core;
    modelParent = core.Model().Parent();
    effectLocation.SwitchTo(core.ModelLocator());
  }
  core.EnableSwitch(isActive);
}

void BattleCharacterController::Initialize() {
  originalRotation = CharacterTransform().Transform().LocalRotation();
  basePosition = ModelParent().Transform().Position();
  modelDisposer << engine::FrameLoop::Current().Every(engine::Phase::LateUpdate, [this] { LateUpdate(); });

  const auto scales = figures::TimeManager::OnChangeGlobalScaleAsObservable().CombineLatest(timeScale.Observe());
  modelDisposer << scales.Subscribe([this](const std::pair<float, float>& scale) {
    for (const auto& core : characterCores) core->SetTimeScale(scale.first * scale.second);
  });

  constexpr float kIdleStartTime = 1.f / 6;  // skips the blend from the bind pose
  for (const auto& core : characterCores) {
    core->ForceState(CharacterState::Idle);
    core->StateMachine().Director().SetTime(kIdleStartTime);
  }
}

void BattleCharacterController::SetWeaponEffect() {
  for (const auto& core : characterCores) core->SetWeaponEffect();
}

void BattleCharacterController::Release() {
  if (IsReleased()) return;
  modelDisposer.Dispose();
  released.OnNext({});
  moveState.Release();
  switchDisposer.Dispose();
  damageShake.Dispose();
  for (const auto& core : characterCores) core->Release();
  effectLocation.Dispose();
}

void BattleCharacterController::LateUpdate() {
  effectLocation.Follow(InBattle() ? basePosition - waveInitializePosition : glm::vec3(0));
  for (const auto& core : characterCores) core->EffectController().UpdateReqeustPlayEffect();
  UpdateStatusPosition();
}

void BattleCharacterController::UpdateStatusPosition() {
  if (options.isShowUI) statusPosition.OnNext(ModelLocator().StatusPosition());
}

BattleCharacterCore& BattleCharacterController::GetCharacter(uint8_t deckIndex) const {
  for (const auto& core : characterCores) {
    if (core->Data().deckIndex == deckIndex) return *core;
  }
  throw engine::ArgumentError(Format("Character not found. Id:{0} Index:{1}", deck->id, int{deckIndex}), "deckIndex");
}

BattleCharacterCore& BattleCharacterController::ActiveCharacter() const {
  if (!activeCharacter) throw engine::InvalidOperation("activeCharacter is null.");
  return *activeCharacter;
}

void BattleCharacterController::Switch(uint8_t deckIndex) {
  if (IsActiveIndex(deckIndex))
    return engine::LogInfo(Format("Active index does not changed. id:{0}, index:{1}.", deck->id, int{deckIndex}));

  BattleCharacterCore& entering = GetCharacter(deckIndex);
  BattleCharacterCore& leaving = ActiveCharacter();
  PlayExit(leaving);
  leaving.Aim().Reset();

  activeCharacter = &entering;
  deck->activeIndex = deckIndex;
  ResetBasePosition();
  for (const auto& core : characterCores) {
    if (core.get() != &leaving) core->EnableSwitch(core.get() == &entering);
  }
  entering.ForceState(CharacterState::SwitchEntry);
  effectLocation.SwitchTo(entering.ModelLocator());
}

void BattleCharacterController::PlayExit(BattleCharacterCore& leaving) {
  switchDisposer.Clear();
  const auto exit = leaving.Data().IsDead() ? CharacterState::SwitchDownExit : CharacterState::SwitchExit;
  if (!leaving.HasState(exit)) return leaving.EnableSwitch(false);

  leaving.ForceState(exit);
  // The model leaves even if a death or a revival interrupts the exit animation.
  const auto interrupted = leaving.StateMachine().ObserveStateChanged().Skip(1).AsUnit();
  const auto over = leaving.StateMachine().ObserveCurrentStateEnd().AsUnit().Merge(interrupted);
  switchDisposer = over.Subscribe([this, &leaving, exit](auto) {
    switchDisposer.Clear();
    if (leaving.IsState(CharacterState::SwitchDownExit))
      leaving.OnDead();
    else if (leaving.IsState(exit))
      leaving.ForceState(CharacterState::Idle);
    leaving.EnableSwitch(false);
  });
}

void BattleCharacterController::StartWave() {
  SetWaveInitializePosition();
  SetInformationUiVisible(true);
  // Includes waiting characters: they need their melee point if they are switched in during the wave.
  for (const auto& core : characterCores) core->ContactArea().Reset();
  inBattle = true;
  for (const auto& core : characterCores) core->Moving().EnableAI(false);
}

void BattleCharacterController::EndWave() {
  SetInformationUiVisible(false);
  Aim().Reset();
  inBattle = false;
}

void BattleCharacterController::SetBasePosition(const glm::vec3& position) {
  basePosition = position;
  SetModelPosition(position);
}

// A released controller must not move its parent object, because the stage gives it to the next character.
void BattleCharacterController::SetModelPosition(const glm::vec3& position) {
  if (modelParent && !IsReleased()) modelParent->Transform().SetPosition(position);
}

void BattleCharacterController::SaveInitialOrientation() {
  constexpr float kFar = 100;
  const glm::vec3 ahead = CharacterTransform().Transform().LocalRotation() * ModelParent().Transform().Forward();
  originalTarget = basePosition + ahead * kFar;
}

void BattleCharacterController::ResetOrientation() {
  CharacterTransform().Transform().SetLocalRotation(originalRotation);
}

// Enemies face the party by their model's rotation. Their parent objects aren't turned.
glm::vec3 BattleCharacterController::InitialForward() const {
  return originalRotation * ModelParent().Transform().Forward();
}

void BattleCharacterController::SlowCharacter(float seconds) {
  slowRemainingTime = seconds;
  SetTimeScale(figures::BattleSettings::Settings().slowFactor);
}

void BattleCharacterController::CancelSlowCharacter() {
  slowRemainingTime = 0;
  SetTimeScale(1);
}

// A small tolerance, because the frame times don't add up to exactly the slow time.
void BattleCharacterController::AdvanceSlowTime(float dt) {
  constexpr float kTiny = 1e-4f;
  if (!IsSlowed()) return;
  slowRemainingTime -= dt;
  if (slowRemainingTime < kTiny) CancelSlowCharacter();
}

void BattleCharacterController::SetVisibleModel(bool visible, ModelHideType reason) {
  if (static_cast<uint32_t>(reason) & static_cast<uint32_t>(ModelHideType::Switch))
    return engine::LogWarning("BattleCharacterController cannot use singleTargetFlag [Switch]");
  for (const auto& core : characterCores) core->SetVisibleModel(visible, reason);
}

void BattleCharacterController::Hidden(bool hidden) {
  SetInformationUiVisible(!hidden);
  isHidden = hidden;
}

rx::Observable<bool> BattleCharacterController::ObserveInformationUiVisibilityChanged() const {
  return options.isShowUI ? informationUiVisibility.Observe() : rx::Observable<bool>();
}

bool BattleCharacterController::IsCharacterStateCompleted() const {
  if (Data().hp.IsEmpty()) return IsDoneDeadState();
  if (IsShowingCutin()) return false;
  return IsTurnState() || IsState(CharacterState::Run);
}

void BattleCharacterController::AppendCharacterStateLog(std::string& log) const {
  const BattleCharacterData& data = Data();
  log += Format("id:{0} name:{1} state:{2} completed:{3}\n", data.id, data.characterName,
                ActiveCharacter().CurrentStateName(), IsCharacterStateCompleted());
  log += Format("\thp is empty:{0} is display empty:{1}\n", data.hp.IsEmpty(), data.hp.IsDisplayEmpty());
  log += Format("\tis done dead state:{0}\n", IsDoneDeadState());
  log += Format("\tis playing skill cut in:{0}\n", IsPlayingSkillCutin());
  log += Format("\tshould play skill cutin direction:{0}\n", ShouldPlaySkillCutinDirection());
  log += Format("\tis default state:{0}\n", IsDefaultState());
  log += Format("\tis cast state:{0}\n", IsState(CharacterState::Cast));
  log += Format("\tstate history:{0}\n", StateMachine().StateHistory());
}

rx::Observable<rx::Unit> BattleCharacterController::ObserveSkillCutIn() const {
  rx::Observable<rx::Unit> all;
  for (const auto& core : characterCores) all = all.Merge(core->ObserveSkillCutIn());
  return all;
}

rx::Observable<DeckPtr> BattleCharacterController::CharacterTappedAsObservable() const {
  return events.touched.Observe().Select([deck = deck](auto) { return deck; });
}

int16_t BattleCharacterController::GetTargetId() const {
  const ControllerPtr target = targetController.lock();
  return target ? target->GetId() : int16_t{0};
}

bool BattleCharacterController::CanAirDash(bool isForced) const {
  return ActiveCharacter().HasState(CharacterState::WaveMoveAirDash) && (isForced || Data().weapon.isAirDash);
}

figures::CameraTargetSetting* BattleCharacterController::GetCameraSetting() const {
  return ComponentReference().GetCameraSetting();
}

float BattleCharacterController::GetDistance() const {
  const auto* const setting = GetCameraSetting();
  return setting ? setting->distance.Get() : ContactArea().Radius();
}

}  // namespace battle
