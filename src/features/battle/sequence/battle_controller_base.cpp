/*
 * Drives a battle from construction to the exit of the scene, leaving the wave logic and the kind
 * of ending to derived classes. Tick feeds the main routine until End sets isSceneEnded; from then
 * on only the chosen ending moves the battle forward. Retirement, application errors, failed
 * resumes and failed wave work arrive through subscriptions or guarded tasks, and those that
 * finish the battle meet in End, which lets just the first one through. A resume either goes to
 * the first-resume callback, is parked for BuildTeams, or starts ResumeAsync. Leaving happens
 * through setup.done, which destroys the objects used here.
 */
#include "features/battle/sequence/battle_controller_base.h"

#include <set>

#include "app/save_data/save_data.h"
#include "app/settings/shadow_presets.h"
#include "audio/sound.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "features/battle/commands/sequences/support_skill_presenter.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/battle/flow/endings/battle_dialog.h"
#include "features/battle/stage/camera/camera_manager.h"
#include "features/battle/stage/map/battle_stage_effect_view.h"
#include "features/battle/stage/screen/screen_fade_view.h"
#include "figures/presets/battle_settings.h"
#include "figures/time/time_control_broker.h"
#include "figures/time/time_manager.h"
#include "realtime/events/raise_event.h"
#include "realtime/service/multiplay_manager.h"

namespace battle {
namespace {

using engine::Task;

// The main routine takes the interactor by reference, so ordinary battles need an object too and
// get the variant that never acts. The presenter is passed as a pointer instead and may be null.
std::unique_ptr<ISupportSkillInteractor> CreateSupportSkillInteractor(const BattleComposition& battle) {
  if (battle.IsGvg()) return std::make_unique<SupportSkillInteractor>(battle.setup.supportSkills);
  return std::make_unique<NeverSupportSkillInteractor>(battle.setup.supportSkills);
}

}  // namespace

// Members are built in the order of their declaration in the header. The support skill objects and
// the presenter come before the reference `battle`, so they must read from `composition`; `battle`
// can be used only from its own initializer on.
BattleControllerBase::BattleControllerBase(std::unique_ptr<BattleComposition> parts)
    : composition(std::move(parts)),
      supportSkillPresenter(composition->IsGvg() ? std::make_unique<SupportSkillPresenter>(
                                                       composition->stageEffect, composition->field.AllyTeam().teamNr)
                                                 : nullptr),
      supportSkillInteractor(CreateSupportSkillInteractor(*composition)),
      presenter(
          {composition->field, composition->fixedOption, composition->supplier, *this, supportSkillPresenter.get()}),
      battle(*composition),
      mainRoutine({battle.field, presenter, battle.messagePresenter, battle.displayStatusApplyer,
                   MultiplayRoutineBroker::Default(), *battle.setup.brokerHolder, battle.autoTalk,
                   *supportSkillInteractor, battle.repository}),
      builder(battle) {
  // StartRetire is virtual and is called only when the event arrives, so the ending of the derived
  // class runs.
  subscriptions << battle.retireInteractor.ObserveRetireSelf().Subscribe(
      [this](auto) { End([this] { return StartRetire(); }); });
  subscriptions << battle.retireInteractor.ObserveRetire().Subscribe(
      [this](int16_t id) { Run(RemoveRetirePlayerRoutine(id)); });

  // After the battle's exit the client leaves the room, so a lost connection isn't repaired any more.
  subscriptions << realtime::RaiseEvent::ObserveEventWithCode(realtime::EvCode::BattleExit).Subscribe([this](auto&) {
    resumeDisposable.Dispose();
  });
  const rx::Disposable stopResuming([this] { resumeDisposable.Dispose(); });
  subscriptions << battle.errorInteractor.ObserveApplicationError(stopResuming).Subscribe([this](auto) {
    ForceExit();
  });
  subscriptions << battle.errorInteractor.ObserveDisconnected().Subscribe(
      [this](auto) { battle.messagePresenter.HideWaitForOtherPlayerMessage(); });
  subscriptions << figures::MultiplayTimeControlBroker::Default().ObserveStop().Subscribe(
      &figures::TimeManager::StopBattleLogic);
}

// Tasks must end before the camera and the characters they use are released. The time and shadow
// settings are static, so without the resets they would carry over into whatever runs after this
// battle.
BattleControllerBase::~BattleControllerBase() {
  Stop();
  if (battle.components.stage.camera) battle.camera.Release();
  battle.supplier.ReleaseAll();
  figures::TimeManager::Reset();
  app::ShadowPresets::Reset();
}

// Runs twice on destruction, first from the derived destructor and then from the base one. The
// early call matters because tasks use virtual functions and members of the derived class, which
// are gone once the base destructor runs.
void BattleControllerBase::Stop() {
  subscriptions.Dispose();
  midwayReadyDisposable.Dispose();
  waveRoutine.Dispose();
  resumeDisposable.Dispose();
  battleDisposable.Dispose();
}

void BattleControllerBase::Tick(float deltaTime) {
  if (!isSceneEnded) mainRoutine.Update(deltaTime, *this);
}

void BattleControllerBase::Update(float dt) {
  battle.playerUI.Update(dt);
  battle.uiView.UpdateGauges(dt);
}

// ---- Starting

void BattleControllerBase::InitializeCamera() {
  if (app::SaveData::Instance().GetData(app::SaveDataKey::CameraTypeStatic, false))
    battle.camera.ChangeCameraData(figures::CameraType::Static);
  battle.camera.UpdateStageMasterData(battle.field.CurrentWave());
}

void BattleControllerBase::SyncOptions(const messages::BattleEnterResponse& response) {
  battle.optionInteractor.Sync();
  battle.continueInteractor.SetCount(response.continueCount);
}

// Stopping first makes a repeated call restart the effects instead of adding to running ones. In
// low-battery mode the call therefore only switches them off.
void BattleControllerBase::PlayStageEffects() const {
  const auto& effects = battle.components.stage.effectView;
  if (!effects) return;
  effects->StopAll();
  if (!RepeatRun::IsLowBatteryMode()) effects->Play();
}

void BattleControllerBase::StartWaveForEverybody() const {
  for (const auto& character : battle.supplier.CharacterControllers()) character->StartWave();
}

// Ends the battle, because the player would stay on an empty stage if a wave can't be built.
Task<> BattleControllerBase::ExitOnFailure(Task<> work) {
  try {
    co_await work;
  } catch (const engine::Cancelled&) {
    // Cancellation is the normal end of a disposed task, for example when End drops the wave
    // routine. It must not count as a failure, so this handler stays ahead of the general one.
    throw;
  } catch (const std::exception&) {
    engine::LogException(std::current_exception());
    ForceExit();
  }
}

// ---- Joining midway and resuming

bool BattleControllerBase::IsMidwayReadyWaiting() const {
  // The status is checked as well, because the waiting flag may still be set when the battle ends
  // during a midway join.
  return battle.midwayStatus.isMidwayReadyWaiting && battle.field.Status() != BattleStatus::Exit;
}

void BattleControllerBase::StartResume(std::shared_ptr<realtime::IAutoReconnect> reconnect,
                                       std::function<void(EnterResponsePtr)> onFirstResume) {
  if (battle.field.Status() == BattleStatus::Exit) return;
  ResumeInteractor& resume = battle.resumeInteractor;
  const auto first = std::make_shared<std::function<void(EnterResponsePtr)>>(std::move(onFirstResume));
  resumeDisposable << resume.ObserveResumeSuccess().Subscribe([this, first](const EnterResponsePtr& response) {
    // The exchange empties the callback before calling it, so it receives one response at most and
    // later resumes are handled below. With no callback given, even the first resume is handled
    // below.
    if (*first) return std::exchange(*first, nullptr)(response);
    // The teams are being built from an older response. Only the newest one is kept, and
    // BuildTeams picks it up when its current pass is over.
    if (isBuilding) {
      laterEntry = response;
      return;
    }
    RemoveAbsentPlayers(*response);
    // The assignment below evaluates RunOrExit before it replaces the old task. Clearing first
    // keeps two catch-up tasks from overlapping.
    midwayReadyDisposable.Clear();
    midwayReadyDisposable = RunOrExit(ResumeAsync(response));
  });
  resumeDisposable << resume.ObserveResumeFailed().Take(1).Subscribe([this](auto) { Run(QuitAfterFailedResume()); });
  // Comes after the handlers above, so that they are in place before a result can be reported.
  resumeDisposable << resume.SubscribeResume(*reconnect);
  resumeDisposable << [reconnect] {};  // keeps the object alive, which reconnects until it is destroyed
}

// Repeats until no newer response is waiting. If two resumes arrive during the first pass, the
// second overwrites the first, so PrepareTeams runs twice in all and the second response is
// returned.
Task<EnterResponsePtr> BattleControllerBase::BuildTeams(EnterResponsePtr response) {
  isBuilding = true;
  co_await PrepareTeams(response);
  while (laterEntry) {  // players have joined or left meanwhile
    response = std::exchange(laterEntry, nullptr);
    RemoveAbsentPlayers(*response);
    co_await PrepareTeams(response);
  }
  isBuilding = false;
  co_return response;
}

Task<> BattleControllerBase::QuitAfterFailedResume() {
  co_await engine::NextFrame();  // don't dispose the reconnection within its own callback
  // Ends the reconnection before the dialog, so that no resume can succeed while the player is
  // being told that the battle is over.
  resumeDisposable.Dispose();
  co_await BattleDialog::ShowForceQuit();
  ForceExit();
}

// A refusal is returned like any other answer, but leaves the battle time unchanged. Callers have
// to check for null and then for `success`.
Task<std::shared_ptr<const messages::MidwayReadyResponse>> BattleControllerBase::AskMidwayReady(uint8_t wave) {
  using realtime::RaiseEvent;
  if (!realtime::MultiplayManager::InParty()) {
    engine::LogWarning("Break midway. Not in the room.");
    co_return nullptr;
  }
  const auto send = [wave](realtime::EvCode code) { return RaiseEvent::SendSelf(code, wave); };
  const auto event = co_await engine::FirstOf(RaiseEvent::SendAsObservable(realtime::EvCode::MidwayReady, send));
  const auto answer = event.Cast<messages::MidwayReadyResponse>();
  // Update the time at once, because the events after the answer refer to it.
  if (answer->success) battle.field.totalBattleTime = answer->elapsedTime;
  co_await battle.intrudeInteractor.WaitForRequest(answer->characterIds);
  co_return answer;
}

// Puts the client into the state the server reported: fighting if the wave is running, otherwise
// moving to it. It doesn't look at `success` itself.
void BattleControllerBase::OnMidwayReady(const messages::MidwayReadyResponse& answer, uint8_t wave,
                                         messages::TargetResumeResponse targets) {
  battle.field.SetStatus(answer.IsBattle() ? BattleStatus::Battle : BattleStatus::MoveWave);
  battle.playerUI.ResumeTarget(targets.allyTargetId, targets.enemyTargetId);
  mainRoutine.WaveWait(wave);
  battle.midwayStart.OnMidwayReadySuccess();
  // Shows the menus, which an interrupted transition may have hidden.
  if (!battle.midwayStatus.isMidwayStartWaiting) Run(battle.uiView.PlayMenuObjectsAnimation(true));
}

// Removes players who have left while the client was disconnected. No event reports them.
void BattleControllerBase::RemoveAbsentPlayers(const messages::BattleEnterResponse& response) {
  // Starts with the players whose join was still pending, adds those on the stage and strikes out
  // everyone the server lists. With 7 pending, 3 and 5 on the stage and only 3 in the response, 5
  // and 7 are removed. Outside guild wars, characters that aren't ally members are left alone.
  std::set<int16_t> absent = battle.intrudeInteractor.Requested();
  for (const auto& character : battle.supplier.CharacterControllers()) {
    if (character->Deck()->types.isAllyMember || battle.IsGvg()) absent.insert(character->GetId());
  }
  for (const auto& team : response.teams) {
    for (const auto& deck : team) absent.erase(deck.id);
  }
  for (const int16_t id : absent) Run(RemoveRetirePlayerRoutine(id));
}

Task<> BattleControllerBase::RemoveRetirePlayerRoutine(int16_t id) {
  for (const auto& character : battle.supplier.CharacterControllers()) character->Deck()->target.Detach(id);
  // A player can leave before their character has been built, so the removal waits for it to
  // appear.
  co_await engine::Until([this, id] { return battle.supplier.ExistsCharacterController(id); });
  co_await mainRoutine.WaitForRetire(id);
  // Checked again after the waits, because a retire event and a resume can both start this routine
  // for the same id.
  if (battle.supplier.ExistsCharacterController(id)) battle.supplier.Remove(id);
}

// ---- Ending

void BattleControllerBase::End(const std::function<Task<>()>& ending) {
  // The first ending wins: a ForceExit during a running ending does nothing. Taking a function
  // instead of a task means that a rejected ending is never even created.
  if (std::exchange(isSceneEnded, true)) return;
  // Set before the tasks are dropped and the ending starts, so code that checks the status, such
  // as StartResume, already sees the battle as over.
  battle.field.SetStatus(BattleStatus::Exit);
  resumeDisposable.Dispose();
  midwayReadyDisposable.Dispose();
  waveRoutine.Dispose();
  battle.waveTransition.Stop();
  CameraManager::StopShake();
  Run(LeaveOnFailure(ending()));
}

// Leaves the scene after an error, because the client has left the room and no event will do it.
Task<> BattleControllerBase::LeaveOnFailure(Task<> ending) {
  // Copied into the coroutine, because the handler below must not depend on members after the
  // ending has run.
  const auto done = battle.setup.done;
  try {
    co_await ending;
  } catch (const engine::Cancelled&) {
    throw;
  } catch (const std::exception&) {
    engine::LogException(std::current_exception());
    done();
  }
}

void BattleControllerBase::ForceExit() {
  End([this] { return ChangeScene(); });
}

Task<> BattleControllerBase::WaitForEndScene() { return battle.uiView.screenFade->FadeIn(0.5f); }

Task<> BattleControllerBase::ChangeScene() {
  const auto done = battle.setup.done;  // leaving destroys the battle with its members
  co_await WaitForEndScene();
  co_await engine::NextFrame();
  done();
}

// Rearranges the stage while the screen is black. The menu, drops and wave must be cleared between
// the two fades, and before the result scene is played, or the player would see the change.
Task<> BattleControllerBase::ShowClosingShot(bool isWin) {
  const auto& settings = figures::BattleSettings::Settings();
  HideInformation();
  co_await battle.uiView.screenFade->FadeIn(settings.winnerFadeInDuration);
  battle.uiView.HideMenu();
  battle.messagePresenter.HideWaitForOtherPlayerMessage();
  battle.annihilation.Hide();  // a dead player also sees the victory of the others
  battle.drops.Clear();
  ClearStageForResult();

  auto allies = battle.Allies();
  // Orders the allies as the map view does. Allies with equal indices keep their previous order.
  std::ranges::stable_sort(
      allies, {}, [this](const ControllerPtr& ally) { return battle.mapView.GetAllyIndex(ally->Deck()->Index()); });
  battle.resultController.Play(isWin, battle.mapView.TransformBattleArea(), allies,
                               battle.supplier.GetGimickCharacters());
  co_await battle.uiView.screenFade->FadeOut(settings.winnerFadeOutDuration);
  const Task<> banner = isWin ? battle.uiView.PlayVictory() : battle.uiView.PlayDefeat();
  co_await banner;
}

void BattleControllerBase::HideInformation() const {
  for (const auto& character : battle.supplier.CharacterControllers()) character->SetInformationUiVisible(false);
}

// A defeat also plays a sound effect, but the returned playback belongs to the music alone.
engine::Playback BattleControllerBase::PlayResultMusic(bool isWin) {
  constexpr int kVictoryMusic = 48, kDefeatMusic = 51, kDefeatSound = 23;
  auto& sound = audio::Sound::Instance();
  if (!isWin) sound.PlayInBuildSE(kDefeatSound);
  return sound.InBuildBgmPlayer().Play(isWin ? kVictoryMusic : kDefeatMusic);
}

}  // namespace battle
