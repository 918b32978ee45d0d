#include "features/battle/sequence/gvg_battle_controller.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/task/contained.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "features/battle/hud/notices/stage_name_views.h"
#include "features/battle/sequence/waves/settle_watchdog.h"
#include "features/battle/stage/screen/screen_fade_view.h"
#include "figures/presets/battle_settings.h"
#include "realtime/service/properties.h"

namespace battle {

using engine::Task;
using messages::BattleResultType;

namespace {

WaveEnemyPositionData LayoutOf(const WaveData& wave) {
  constexpr int kFallbackPattern = 33;
  using Translator = WaveEnemyPositionDataTranslator;
  try {
    return Translator::Translate(wave.enemyPatternNum, wave.enemyDistance);
  } catch (const engine::Error& error) {
    engine::LogWarning(error.what());
    return Translator::Translate(kFallbackPattern, wave.enemyDistance);
  }
}

}  // namespace

Task<> GvGBattleController::InitializeAsync() {
  const WaveData& wave = battle.field.CurrentWave();
  battle.uiView.stageInfo->Initialize({}, {}, 1);
  battle.arrangement.SetContactPosition(wave.positionNo);
  battle.waveTransition.SetCurrentWave(battle.WaveRandom());

  battle.mapView.SetEnemyPosition(wave.positionNo, LayoutOf(wave));
  InitializeCamera();
  realtime::PlayerProperty::Clear().SetBattleState(realtime::BattleState::Battle).Send();
  return engine::Finished();
}

void GvGBattleController::Start(const std::vector<messages::DeckResponse>&) { throw engine::InvalidOperation("Start"); }
void GvGBattleController::WaveEnd(const messages::NextWaveReponse&) { throw engine::InvalidOperation("WaveEnd"); }

Task<> GvGBattleController::PrepareTeams(EnterResponsePtr response) {
  SyncOptions(*response);
  co_await builder.InitializeAllTeams(*response);
  battle.camera.InitializeTargetAlly(battle.Allies());
  battle.camera.InitializeTargetEnemy(battle.Enemies());
}

Task<> GvGBattleController::StartAsync(EnterResponsePtr response) {
  co_await PrepareTeams(response);
  battle.camera.SetBattleEntryCamera(battle.field.CurrentWave().positionNo);
  PlayStageEffects();
  Run(battle.uiView.screenFade->FadeOut(figures::BattleSettings::Settings().battleStartFadeOutDuration));
  co_await engine::NextFrame();
  if (battle.field.Status() != BattleStatus::Exit) waveRoutine = RunOrExit(StartWaveAsync());
}

Task<> GvGBattleController::StartWaveAsync() {
  co_await battle.waveTransition.PlayWaveTransitionEffect(battle.WaveRandom());
  StartWaveForEverybody();
  mainRoutine.WaveWait(static_cast<uint8_t>(battle.field.CurrentWaveNumber()));
}

Task<> GvGBattleController::MidwayStartAsync(EnterResponsePtr response) {
  battle.midwayStart.WaitForMidwayStart();
  response = co_await BuildTeams(std::move(response));
  PlayStageEffects();
  midwayReadyDisposable = RunOrExit(MidwayReadyUntilSuccess(response));
}

Task<> GvGBattleController::ResumeAsync(EnterResponsePtr response) {
  co_await PrepareTeams(response);
  co_await MidwayReadyUntilSuccess(response);
}

Task<> GvGBattleController::MidwayReadyUntilSuccess(EnterResponsePtr response) {
  waveRoutine.Clear();
  battle.waveTransition.ForceWaveChange();
  while (const auto answer = co_await AskMidwayReady(response->startWave)) {
    if (!answer->success) continue;
    OnMidwayReady(*answer, response->startWave, response->resume.targetResume);
    break;
  }
}

void GvGBattleController::Exit(BattleResultType result, const BattleClearPtr&) {
  midwayReadyDisposable.Dispose();
  battle.field.SetStatus(BattleStatus::Exit);
  Run(EndWhenSettled(result));
}

Task<> GvGBattleController::EndWhenSettled(BattleResultType result) {
  co_await engine::Contained([this] { return CheckBattleRoutine(battle, mainRoutine); });
  if (result != BattleResultType::Win && result != BattleResultType::Lose) {
    engine::LogError(engine::Format("Invalid result type:{0}", int(result)));
    ForceExit();
    co_return;
  }
  // `result` is that of team 0.
  const bool isWin = (result == BattleResultType::Win) == (battle.field.AllyTeam().teamNr == 0);
  End([&] { return ShowResult(isWin); });
}

Task<> GvGBattleController::ShowResult(bool isWin) {
  PlayResultMusic(isWin);
  co_await ShowClosingShot(isWin);
  co_await ChangeScene();
}

void GvGBattleController::ClearStageForResult() {
  battle.camera.SetBaseUpdatePause(true);
  battle.camera.ClearTargetEnemy();
  for (const auto& enemy : battle.Enemies()) enemy->HideModel(ModelHideType::Create);
}

}  // namespace battle
