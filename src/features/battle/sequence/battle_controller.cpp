#include "features/battle/sequence/battle_controller.h"

#include "app/settings/configurations.h"
#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "engine/task/contained.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/battle/flow/endings/battle_party.h"
#include "features/battle/flow/endings/result_transition.h"
#include "features/battle/hud/failure/battle_failure_view.h"
#include "features/battle/hud/notices/stage_name_views.h"
#include "features/battle/sequence/rules/entry_stage_name_factory.h"
#include "features/battle/sequence/waves/settle_watchdog.h"
#include "features/battle/sequence/waves/wave_move.h"
#include "features/battle/stage/camera/camera_manager.h"
#include "features/battle/stage/screen/screen_fade_view.h"
#include "features/economy/offers/rules/special_shop_context.h"
#include "figures/presets/battle_settings.h"
#include "master/queries/stages.h"
#include "proto/battle_result.pb.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/properties.h"
#include "scene/args/battle_args.h"
#include "ui/sounds/in_build_music.h"

namespace battle {
namespace {

using engine::Task;
using messages::BattleResultType;
using proto::ContentsType;

void ForceRestingState(BattleCharacterController& character) {
  character.moveState.Release();
  if (character.Deck()->types.isAllyMember) {  // leaving a battle area fades dead allies out
    character.ShowModel(ModelHideType::Move);
    character.MeshRendererController().RestoreMaterialAlpha();
  }
  if (character.Data().IsDead()) return character.OnDead(character.Data().deckIndex);
  character.OnArriveStage();
}

// Done here, because not all battles show a result screen.
void RememberSales(const proto::BattleClear& clear) {
  const auto& sales = clear.shop_special_sale_id_list();
  if (!sales.empty()) economy::SpecialShopContext::Instance().Add({sales.begin(), sales.end()}, clear.stage_id());
}

// For screens that are read for longer than the fanfare lasts.
Task<> PlayQuietMusicAfter(engine::Playback fanfare) {
  co_await engine::Until([fanfare] { return fanfare.Status() == engine::PlaybackStatus::Removed; });
  ui::Play(ui::InBuildBgm::BattleResult);
}

// Gives up after a few seconds, because a character whose action never ends must not stop the whole party.
Task<> WaitIdleCharacter(ControllerPtr character) {
  constexpr double kPatience = 5;
  const auto now = [] { return engine::FrameLoop::Current().Time().game; };
  const auto isResting = [&] {
    return character->IsReleased() || character->IsDefaultState() || character->Data().IsNotMoveSituation();
  };
  co_await engine::Until([&, end = now() + kPatience] { return isResting() || now() > end; });
  if (!isResting()) ForceRestingState(*character);
  character->moveState.Release();  // the destination of the move is in the previous area
}

}  // namespace

BattleController::BattleController(std::unique_ptr<BattleComposition> composition)
    : BattleControllerBase(std::move(composition)),
      resultTransition(CreateResultTransition(battle.contentsType, battle.field.Stage())),
      isAutoResult(app::IsSwitchedOn(app::SaveDataKey::ConfigurationsBattleResultAuto)),
      isAutoResultSkip(app::IsSwitchedOn(app::SaveDataKey::ConfigurationsBattleResultAutoSkip)) {
  if (battle.contentsType == ContentsType::Demo) battle.uiView.screenFade->SetFade();
}

// ---- The start

Task<> BattleController::InitializeAsync() {
  const StageData& stage = battle.field.Stage();
  const EntryStageName name = EntryStageNameFactory::Create(*stage.master, *master::FindArea(*stage.master),
                                                            *master::FindContents(*stage.master), stage.risk);
  battle.uiView.entryStageNameView->Initialize(name);
  battle.uiView.stageInfo->Initialize(name, battle.field.ObserveCurrentWaveNumber(), battle.field.TotalWaveNumber());
  battle.waveTransition.SetCurrentWave(battle.WaveRandom());
  InitializeCamera();
  co_await battle.story.LoadTextures();
  realtime::PlayerProperty::Clear().SetBattleState(realtime::BattleState::Battle).Send();
  if (RepeatRun::IsActive()) FollowRepeatRun();
}

// In low-battery mode, the camera and the effects are switched off.
void BattleController::FollowRepeatRun() {
  battle.uiView.BindBattleAround(RepeatRun::ObserveActive(), &RepeatRun::OpenSettings,
                                 [] { RepeatRun::SetLowBatteryMode(true); });
  subscriptions << RepeatRun::ObserveLowBatteryMode().Subscribe([this](bool isLow) {
    battle.components.mainCamera.SetEnabled(!isLow);
    battle.uiView.SetLowBatteryMode(isLow);
    PlayStageEffects();
  });
}

Task<> BattleController::LowBatteryModeResult() {
  co_await RepeatRun::WaitResult();
  co_await ChangeScene();
}

Task<> BattleController::StartAsync(EnterResponsePtr response) {
  SyncOptions(*response);
  co_await builder.InitializeBattleCharacter(*response);

  const int area = battle.field.CurrentWave().positionNo;
  battle.camera.InitializeTargetAlly(battle.Allies());
  battle.camera.SetBattleEntryCamera(area);
  if (!battle.field.IsFirstWave()) battle.camera.ResetBattleEntryCamera(area);
  PlayStageEffects();
  if (battle.contentsType != ContentsType::Demo)
    Run(battle.uiView.screenFade->FadeOut(figures::BattleSettings::Settings().battleStartFadeOutDuration));
  battle.uiView.entryStageNameView->Play();

  co_await engine::NextFrame();
  mainRoutine.Start(response->GetTeam(static_cast<size_t>(battle.field.EnemyTeam().teamNr)));
}

// ---- Waves

void BattleController::Start(const Decks& enemies) {
  if (phase == Phase::Ended) return;
  phase = Phase::Moving;
  waveRoutine = RunOrExit(StartWaveRoutine(enemies));
}

void BattleController::WaveEnd(const messages::NextWaveReponse& response) {
  const BattleFieldData& field = battle.field;
  if (phase == Phase::Ended || response.wave <= field.CurrentWaveNumber() || response.wave > field.TotalWaveNumber()) {
    return engine::LogWarning(
        engine::Format("Skipped a change to wave {0} in wave {1}.", response.wave, field.CurrentWaveNumber()));
  }
  if (phase != Phase::Fighting) {
    laterWave = response;
    return;
  }
  phase = Phase::Moving;
  waveRoutine = RunOrExit(ChangeWave(response));
}

std::optional<messages::NextWaveReponse> BattleController::TakeLaterWave() {
  auto later = std::exchange(laterWave, std::nullopt);
  return later && later->wave > battle.field.CurrentWaveNumber() ? std::move(later) : std::nullopt;
}

Task<> BattleController::ChangeWave(messages::NextWaveReponse next) {
  battle.setup.tutorialEvent->endWave = battle.field.CurrentWaveNumber();
  battle.field.SetStatus(BattleStatus::BattleEndWait);
  rx::CompositeDisposable returns;
  for (const auto& ally : battle.Allies()) returns << WaveMove::RequestEndWaveBattle(*ally);
  co_await CheckBattleRoutine(battle, mainRoutine);
  returns.Dispose();

  CameraManager::StopShake();
  battle.field.AdvanceWave(next.wave);
  battle.playerUI.Reset();
  co_await StartWaveRoutine(std::move(next.enemies));
}

Task<> BattleController::StartWaveRoutine(Decks enemies) {
  const int number = battle.field.CurrentWaveNumber();
  const uint32_t sequenceId = battle.field.CurrentWave().stageSequenceId;
  battle.setup.tutorialEvent->willStartWave = number;
  co_await InitializeNextWave(std::move(enemies));

  battle.story.StanbyWaveStart(sequenceId);
  co_await battle.waveTransition.PlayWaveTransitionEffect(battle.WaveRandom());
  battle.story.StanbyBattleStart(sequenceId, battle.Allies(), battle.Enemies());
  StartWaveForEverybody();
  battle.camera.UpdateDetectionPosition(true);

  mainRoutine.WaveWait(static_cast<uint8_t>(number));
  battle.setup.tutorialEvent->didStartWave = number;
  if (const auto later = TakeLaterWave()) co_return co_await ChangeWave(*later);
  phase = Phase::Fighting;
}

Task<> BattleController::InitializeNextWave(Decks enemies) {
  battle.field.SetStatus(BattleStatus::MoveWave);
  battle.field.moveTime = 0;
  ReleaseWave();

  std::vector<Task<>> preparations;
  for (const auto& ally : battle.Allies()) {
    ally->EndWave();
    ally->CancelSlowCharacter();  // slow motion isn't counted down between waves
    preparations.push_back(WaitIdleCharacter(ally));
  }
  preparations.push_back(battle.variation.Presenter().WaitInterlude());
  preparations.push_back(builder.InitializeWave(std::move(enemies)));
  co_await engine::WhenAll(std::move(preparations));
}

void BattleController::ReleaseWave() {
  battleDisposable.Clear();
  builder.ReleaseWave();
}

// ---- Joining midway and resuming

Task<> BattleController::MidwayStartAsync(EnterResponsePtr response) {
  battle.midwayStart.WaitForMidwayStart();
  phase = Phase::CatchingUp;
  response = co_await BuildTeams(std::move(response));
  PlayStageEffects();
  midwayReadyDisposable =
      RunOrExit(MidwayReadyUntilSuccess({response->startWave, response->Enemies()}, response->resume.targetResume));
}

Task<> BattleController::PrepareTeams(EnterResponsePtr response) {
  SyncOptions(*response);
  co_await builder.InitializeBattleCharacter(*response);
  battle.camera.InitializeTargetAlly(battle.Allies());
  battle.camera.ResetCamera();
}

Task<> BattleController::ResumeAsync(EnterResponsePtr response) {
  laterWave.reset();  // `response` is newer
  const bool isHalfBuilt = phase == Phase::CatchingUp;
  if (phase == Phase::Fighting) phase = Phase::CatchingUp;
  co_await PrepareTeams(response);

  messages::NextWaveReponse next{response->startWave, {}};
  if (isHalfBuilt || battle.field.CurrentWaveNumber() != response->startWave) {
    waveRoutine.Clear();
    for (const auto& ally : battle.Allies()) ForceRestingState(*ally);
    next.enemies = response->Enemies();
  } else {
    // Waits for the running change, which leads to the server's wave.
    co_await engine::Until([this] { return phase != Phase::Moving || !realtime::MultiplayManager::InParty(); });
    next.wave = static_cast<uint8_t>(battle.field.CurrentWaveNumber());
  }
  phase = Phase::CatchingUp;
  co_await MidwayReadyUntilSuccess(std::move(next), response->resume.targetResume);
}

// Repeats the request until the server confirms that this client shows the current wave. Otherwise the answer names the
// wave to build next.
Task<> BattleController::MidwayReadyUntilSuccess(messages::NextWaveReponse next,
                                                 messages::TargetResumeResponse targets) {
  while (true) {
    if (!next.enemies.empty()) {
      battle.field.AdvanceWave(next.wave);
      co_await InitializeNextWave(std::move(next.enemies));
      battle.waveTransition.SetCurrentWave(battle.WaveRandom());
      battle.waveTransition.ForceWaveChange();
    }
    const auto answer = co_await AskMidwayReady(next.wave);
    if (!answer) co_return;
    if (answer->success) {
      OnMidwayReady(*answer, static_cast<uint8_t>(battle.field.CurrentWaveNumber()), targets);
      break;
    }
    next = answer->nextWave;
  }
  phase = Phase::Fighting;
  if (const auto later = TakeLaterWave()) WaveEnd(*later);
}

// ---- Endings

void BattleController::Exit(BattleResultType result, const BattleClearPtr& battleClear) {
  midwayReadyDisposable.Dispose();
  battle.field.SetStatus(BattleStatus::Exit);
  if (battleClear) RememberSales(*battleClear);
  const bool isInterrupted = phase == Phase::Moving || phase == Phase::CatchingUp;
  phase = Phase::Ended;
  if (isInterrupted) {  // stops arrivals and entrances
    waveRoutine.Clear();
    for (const auto& character : battle.supplier.CharacterControllers())
      engine::RunContained([&] { ForceRestingState(*character); });
  }
  Run(EndWhenSettled(result, battleClear));
}

Task<> BattleController::EndWhenSettled(BattleResultType result, BattleClearPtr battleClear) {
  const bool isDemo = battle.contentsType == ContentsType::Demo;
  // Without an ending the player couldn't leave the battle.
  co_await engine::Contained(
      [&] { return isDemo ? CheckDemoBattleRoutine(battle, mainRoutine) : CheckBattleRoutine(battle, mainRoutine); });
  End([&] {
    if (result != BattleResultType::Lose) return StartWin(result, battleClear);
    return isDemo ? ChangeScene() : StartLose(battleClear);  // the introduction continues after a defeat
  });
}

Task<> BattleController::StartWin(BattleResultType result, BattleClearPtr battleClear) {
  constexpr double kPauseWithoutDirection = 3;
  if (battleClear) RepeatRun::Win(*battleClear);
  if (RepeatRun::IsLowBatteryMode()) co_return co_await LowBatteryModeResult();
  if (result == BattleResultType::WinBossHpRate) {
    for (const auto& enemy : battle.Enemies()) {
      if (!enemy->Data().IsNotMoveSituation()) enemy->ActiveCharacter().ForceState(CharacterState::Illness);
    }
    co_await engine::Seconds(figures::BattleSettings::Settings().winBossHpRateWaitTime);
  }
  if (battle.setup.tutorialEvent->isDisableVictoryDirector) {
    co_await engine::Seconds(kPauseWithoutDirection);
  } else {
    PlayResultMusic(true);
    co_await battle.variation.Presenter().WaitInterlude();
    co_await ShowClosingShot(true);
  }
  if (!battleClear) {
    co_await ChangeScene();
    co_return;
  }

  const bool skipsResult = isAutoResultSkip && BattleParty::IsInRoom();
  const auto args = skipsResult ? nullptr : CreateResultArgs(std::move(battleClear));
  const auto transition = resultTransition;  // leaving destroys the battle with its members
  const auto done = battle.setup.done;
  co_await WaitForEndScene();
  skipsResult ? transition->WinSkip(done) : transition->Win(args);
}

Task<> BattleController::StartLose(BattleClearPtr battleClear) {
  RepeatRun::Lose();
  if (RepeatRun::IsLowBatteryMode()) co_return co_await LowBatteryModeResult();
  const auto fanfare = PlayResultMusic(false);
  scene::SceneArgPtr args;
  if (battle.contentsType != ContentsType::Arena) {
    rx::CompositeDisposable music;
    if (!isAutoResult) music << PlayQuietMusicAfter(fanfare).Owned();
    co_await WaitForLose(false);
    if (battle.contentsType == ContentsType::Treasure && battleClear) args = CreateResultArgs(std::move(battleClear));
  } else {
    co_await ShowClosingShot(false);
    if (!battleClear) {
      co_await ChangeScene();
      co_return;
    }
    args = CreateResultArgs(std::move(battleClear));
  }

  const auto transition = resultTransition;
  const auto done = battle.setup.done;
  co_await WaitForEndScene();
  transition->Lose(done, args);
}

Task<> BattleController::StartRetire() {
  RepeatRun::End();
  co_await battle.uiView.PlayMenuObjectsAnimation(false);
  co_await WaitForLose(true);
  co_await ChangeScene();
}

Task<> BattleController::WaitForLose(bool retire) {
  HideInformation();
  const BattleFailureView& view = battle.annihilation.ShowFailure(retire);
  if (RepeatRun::IsActive()) co_return;
  co_await engine::Until([this, &view] { return view.IsFinished() || (isAutoResult && view.IsTapWaited()); });
}

Task<> BattleController::WaitForEndScene() {
  co_await BattleControllerBase::WaitForEndScene();
  co_await realtime::MultiplayManager::Disconnect();
  co_await engine::NextFrame();  // don't leave the scene within the connection's callback
}

scene::SceneArgPtr BattleController::CreateResultArgs(BattleClearPtr battleClear) const {
  const auto args = std::make_shared<scene::BattleResultArgs>();
  args->battleClear = std::move(battleClear);
  args->battleCapture = BattleResultTextureCreator::Capture(battle.components.mainCamera);
  args->isRepeatBattle = RepeatRun::IsActive();
  args->isAutoResult = isAutoResult;
  return args;
}

}  // namespace battle
