// Controls one deck on the field. It has a core with a model for each character of the deck; one of them is active, and
// the others are hidden. Members without a deck index act on the active character.
//
// The members are defined in battle_character_controller.cpp, character_reactions.cpp and character_actions.cpp.

#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/rx/property.h"
#include "engine/task/task.h"
#include "engine/tween/tween.h"
#include "features/battle/characters/character_events.h"
#include "features/battle/characters/character_options.h"
#include "features/battle/characters/core/battle_character_core.h"
#include "features/battle/characters/core/effect_location_presenter.h"
#include "features/battle/commands/player_target_presenter.h"
#include "features/battle/stage/camera/character_camera_target.h"
#include "features/battle/state/rules/battle_deck_data.h"
#include "features/battle/state/rules/movement/move_state.h"

namespace battle {

class BattleCharacterController;
struct SkillPerformer;
using ControllerPtr = std::shared_ptr<BattleCharacterController>;

class BattleCharacterController : public ICharacterPositon,
                                  public ICharacterEffectDataProvider,
                                  public ICharacterCameraTarget,
                                  public ITargetableCharacter,
                                  public std::enable_shared_from_this<BattleCharacterController> {
 public:
  static constexpr char TimelineCameraRigClipName[] = "TimelineVCam";

  BattleCharacterController(DeckPtr deck, CharacterOptions options);
  ~BattleCharacterController() override;

  // ---- lifetime
  void AddCharacter(std::unique_ptr<BattleCharacterCore> core);
  void Initialize();  // call once, after adding all cores
  void SetWeaponEffect();
  void Release();  // destroys the models; safe to call twice
  bool IsReleased() const override { return modelDisposer.IsDisposed(); }
  rx::CompositeDisposable& GetModelDisposer() { return modelDisposer; }  // disposed by Release

  // ---- its parts
  const DeckPtr& Deck() const { return deck; }
  const CharacterOptions& Options() const { return options; }
  const std::vector<std::unique_ptr<BattleCharacterCore>>& Characters() const { return characterCores; }
  BattleCharacterCore& GetCharacter(uint8_t deckIndex) const;  // throws ArgumentError for an unknown index
  BattleCharacterCore& ActiveCharacter() const;
  BattleCharacterData& Data() const { return ActiveCharacter().Data(); }
  IContactArea& ContactArea() const { return ActiveCharacter().ContactArea(); }
  figures::CharacterComponentReference& ComponentReference() const { return ActiveCharacter().ComponentReference(); }
  figures::MeshRendererController& MeshRendererController() const { return ActiveCharacter().MeshRendererController(); }
  figures::StateMachine& StateMachine() const { return ActiveCharacter().StateMachine(); }
  CharacterEffectController& EffectController() const { return ActiveCharacter().EffectController(); }
  battle::PossessionEffectController& PossessionEffectController() const {
    return ActiveCharacter().PossessionEffectController();
  }
  CharacterAim& Aim() const { return ActiveCharacter().Aim(); }
  CharacterDirection& Direction() const { return ActiveCharacter().Direction(); }
  CharacterMove& Moving() const { return ActiveCharacter().Moving(); }
  // Returns the attach points, which follow the active model.
  figures::CharacterEffectLocation& ModelLocator() const { return effectLocation.ModelLocator(); }

  void Switch(uint8_t deckIndex);  // throws ArgumentError, without a change, if the deck has no such index

  // ---- waves
  void StartWave();
  void EndWave();
  bool InBattle() const { return inBattle.Value(); }
  bool IsActiveIndex(uint8_t deckIndex) const { return deckIndex == deck->activeIndex.Value(); }
  rx::Observable<bool> ObserveInBattleChanged() const { return inBattle; }

  // ---- position. All models of the deck stand under one parent, which is at the base position.
  glm::vec3 GetBasePosition() const override { return basePosition; }
  void SetBasePosition(const glm::vec3& position) override;
  void SetModelPosition(const glm::vec3& position) override;
  void ResetBasePosition() { SetBasePosition(waveInitializePosition); }
  void SetWaveInitializePosition() { waveInitializePosition = basePosition; }
  void SaveInitialOrientation();
  void ResetOrientation();
  glm::vec3 InitialForward() const;
  engine::SceneObject& ModelParent() const { return *modelParent; }

  // ---- its own time scale, on top of the battle speed
  float GetTimeScale() const { return timeScale.Value(); }
  void SetTimeScale(float scale) { timeScale = scale; }
  void SlowCharacter(float seconds);
  void CancelSlowCharacter();
  void AdvanceSlowTime(float dt);  // in seconds of battle logic; the slow motion ends by itself
  bool IsSlowed() const { return slowRemainingTime > 0; }

  // ---- visibility. The reason Switch belongs to single cores and is refused here.
  void ShowModel(ModelHideType reason) { SetVisibleModel(true, reason); }
  void HideModel(ModelHideType reason) { SetVisibleModel(false, reason); }
  void SetVisibleModel(bool visible, ModelHideType reason);
  void Hidden(bool hidden);  // called by the cores; a hidden character shows no damage labels
  bool IsHidden() const { return isHidden; }
  void SetInformationUiVisible(bool visible) { informationUiVisibility = visible; }
  bool IsInformationUiVisible() const { return informationUiVisibility.Value(); }
  rx::Observable<bool> ObserveInformationUiVisibilityChanged() const;
  void UpdateStatusPosition();
  rx::Observable<glm::vec3> ObserveStatusPosition() const { return statusPosition; }  // emits in each late update

  // ---- state
  bool HasState(const std::string& name) const { return ActiveCharacter().HasState(name); }
  bool IsState(const std::string& name) const { return ActiveCharacter().IsState(name); }
  bool IsState(CharacterState state) const { return ActiveCharacter().IsState(state); }
  bool IsDefaultState() const { return ActiveCharacter().IsDefaultState(); }
  bool IsDownStartState() const { return ActiveCharacter().IsDownStartState(); }
  bool IsDownState() const { return ActiveCharacter().IsDownState(); }
  bool IsDoneDeadState() const { return ActiveCharacter().IsDoneDeadState(); }
  bool IsBackStepping() const { return IsState(CharacterState::BackStep); }
  bool ShouldStone() const { return ActiveCharacter().ShouldStone(); }
  bool IsTurnState() const { return IsDefaultState() || IsState(CharacterState::Cast); }
  bool IsCharacterStateCompleted() const;  // false while an action plays that the end of a wave must wait for
  void AppendCharacterStateLog(std::string& log) const;

  // ---- skill cut-ins
  bool IsPlayingSkillCutin() const { return playingSkillCutIn.Value(); }
  void SetPlayingSkillCutIn(bool playing) { playingSkillCutIn = playing; }
  rx::Observable<bool> ObservePlayingSkillCutIn() const { return playingSkillCutIn; }
  bool ShouldPlaySkillCutinDirection() const { return ActiveCharacter().ShouldPlaySkillCutinDirection(); }
  bool IsShowingCutin() const { return IsPlayingSkillCutin() && ShouldPlaySkillCutinDirection(); }
  rx::Observable<rx::Unit> ObserveSkillCutIn() const;  // emits when a core enters a state with a cut-in

  // ---- as a target of the player and of the camera
  rx::Observable<DeckPtr> CharacterTappedAsObservable() const;
  void AimAt(ITargetableCharacter* target) override;
  void OnTargetedFromUser() override { isTargetSelected = true; }
  void OnUnTargetedFromUser() override { isTargetSelected = false; }
  rx::Observable<bool> ObserveTargetSelected() const { return isTargetSelected; }
  int16_t GetId() const override { return deck->id; }
  bool IsPlayer() const override { return deck->IsPlayer(); }
  int16_t GetTargetId() const override;
  figures::CharacterEffectLocation& GetEffectLocation() const override { return ActiveCharacter().ModelLocator(); }
  figures::CameraTargetSetting* GetCameraSetting() const override;  // may be null
  float GetDistance() const override;
  float GetScale() const override { return Data().characterScale; }
  figures::CameraTargetFlags GetCameraFlags() const override { return cameraFlags; }
  bool CanAirDash(bool isForced) const override;
  figures::WaveAirDashMoveStatus& AirDashStatus() override { return Moving().waveAirDashMoveStatus; }

  // ---- reactions to what the server decided
  void OnDamageHp(uint8_t deckIndex, int damage, bool isCritical, int special, bool fromPlayer);
  void OnDamageMp(uint8_t deckIndex, int damage, bool fromPlayer);
  void OnHealHp(uint8_t deckIndex, int heal, bool fromPlayer);
  void OnHealMp(uint8_t deckIndex, int heal);
  void OnResist(bool fromPlayer);
  void OnMiss(bool fromPlayer, bool isDamage);
  void OnAddAbnormalStatus() { RequestDamageState(); }
  void DamageShake();
  void RequestDamageState();  // flashes the model, and plays the stagger action if the current state allows it
  virtual void OnDeadStart(uint8_t deckIndex);
  virtual void OnDead(uint8_t deckIndex);  // skips the fall and lies down at once
  virtual void OnRevive(uint8_t deckIndex);
  void ReserveDropReawrd(const std::vector<uint8_t>& boxColors);

  void OnCast(const CastSkill& cast);
  void OnCastCompleted();
  void OnCastCancel();
  figures::CastEffectType CastEffectType() const { return castEffectType; }
  // Returns the functions with which SkillInvoker plays a skill's action on the active character.
  SkillPerformer PerformSkill(std::shared_ptr<SkillTarget> target);

  void SetStatusMessage(const std::string& text) { events.statusMessage.OnNext(text); }
  void SetBalloonMessage(const std::string& text) { events.balloonMessage.OnNext(text); }
  void PopPassiveSkillMessage(const std::string& text) { events.passiveSkillMessage.OnNext(text); }
  void PopPassiveSkillNotification(uint32_t passiveId, uint32_t equipmentId) {
    events.passiveSkillNotification.OnNext({passiveId, equipmentId});
  }
  void SetFateCount(int count) { events.fateCount.OnNext(count); }
  void SetBossTarget() { events.bossTarget.OnNext({}); }
  void SkillSuccess(int skillId) { events.skillSuccess.OnNext(skillId); }
  rx::Observable<int> ObserveSkillSuccess() const { return events.skillSuccess; }
  rx::Observable<CastSkill> ObserveSkillCastStart() const { return events.skillCastStart; }
  rx::Observable<rx::Unit> ObserveSkillCastExit() const { return events.skillCastExit; }

  // ---- moves. Whoever holds the task keeps the controller alive, or gives the task to `moveState`.
  engine::Task<> MoveToTarget(glm::vec3 target, float time);
  engine::Task<> DashAttackToTarget(glm::vec3 target, std::function<void()> onMoveEnd, float time);
  engine::Task<> BackToTarget(glm::vec3 target, std::function<void()> onLanded, float time);  // runs and jumps back
  engine::Task<> BackToTarget(glm::vec3 target, float time, float jumpLength);                // only jumps
  // Both functions ignore targets on the character's own team.
  void TurnTowardsTargets(const std::vector<ControllerPtr>& targets, float turnTime);
  void SetCharacterAim(const std::vector<ControllerPtr>& targets);
  void WarpNavMeshAgent() { Moving().WarpToCurrent(); }

  // ---- actions
  void OnMoveStage() { Force(CharacterState::Run); }
  void OnArriveStage() { Force(ActiveCharacter().GetCurrentDefaultState()); }
  void OnDash() { Force(CharacterState::Dash); }
  void OnDashEnd() { Force(CharacterState::DashEnd); }
  void OnBackStep() { Force(CharacterState::BackStep); }
  void OnBackStepEnd();
  void OnWin();
  void OnLose();
  void OnIdleResult();
  void OnMoveIntrudeJoin();
  void OnBattleIntrudeJoin();

  // ---- effects
  void PlayEffect(const CharacterEffect& effect) { EffectController().PlayAt(effect, *this); }
  engine::SceneObject& CharacterTransform() const override { return ActiveCharacter().Model(); }
  figures::CharacterSize CharacterSize() const override { return Data().characterSize; }
  float EffectScale() const override { return Data().targetEffectScale; }
  float TimeScale() const override { return GetTimeScale(); }
  engine::SceneObject& GetLocation(figures::LocationType type) const override {
    return ModelLocator().GetLocation(type);
  }

  CharacterEvents events;
  MoveState moveState;
  std::weak_ptr<BattleCharacterController> targetController;  // the target of the current skill
  figures::CameraTargetFlags cameraFlags;                     // set by timelines
  glm::vec3 waveInitializePosition{0};                        // the position at the start of the wave
  bool isWaveMove = false;

 protected:
  std::vector<BoxColor> reserveDropBoxColors;

 private:
  void LateUpdate();
  void Force(CharacterState state) { ActiveCharacter().ForceState(state); }
  void PlayExit(BattleCharacterCore& leaving);
  void PublishLabel(uint8_t deckIndex, DamageLabel label, bool fromPlayer);

  const DeckPtr deck;
  const CharacterOptions options;
  std::vector<std::unique_ptr<BattleCharacterCore>> characterCores;
  BattleCharacterCore* activeCharacter = nullptr;
  EffectLocationPresenter effectLocation;
  engine::Weak<engine::SceneObject> modelParent;

  glm::vec3 basePosition{0};
  glm::vec3 originalTarget{0};  // a distant point straight ahead
  glm::quat originalRotation{1, 0, 0, 0};
  figures::CastEffectType castEffectType{};
  bool isHidden = false;
  float slowRemainingTime = 0;
  rx::ReactiveProperty<float> timeScale{1.f};
  rx::ReactiveProperty<bool> inBattle, informationUiVisibility, playingSkillCutIn, isTargetSelected;
  rx::Subject<glm::vec3> statusPosition;
  rx::Subject<rx::Unit> released;

  rx::SerialDisposable damageShake, switchDisposer;
  rx::CompositeDisposable modelDisposer;
};

}  // namespace battle
