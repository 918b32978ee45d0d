// Runs a battle. This class has the functions that ordinary battles and guild wars share. The root of the scene calls
// InitializeAsync, StartAsync or MidwayStartAsync, and StartResume, then Update in each frame.

#pragma once

#include "engine/sound/sound_device.h"
#include "features/battle/flow/routine/main_routine.h"
#include "features/battle/sequence/battle_composition.h"
#include "features/battle/sequence/presenters/main_routine_presenter.h"
#include "features/battle/sequence/waves/wave_builder.h"
#include "realtime/service/auto_reconnect.h"

namespace battle {

using EnterResponsePtr = std::shared_ptr<const messages::BattleEnterResponse>;

class BattleControllerBase : protected IBattleControllerAdapter,
                             private IBattleUIController,
                             protected engine::TaskOwner {
 public:
  ~BattleControllerBase() override;

  virtual engine::Task<> InitializeAsync() = 0;
  virtual engine::Task<> StartAsync(EnterResponsePtr response) = 0;
  virtual engine::Task<> MidwayStartAsync(EnterResponsePtr response) = 0;  // joins a running battle
  // Repairs lost connections from now on. `onFirstResume` receives the first successful resume instead of this object.
  void StartResume(std::shared_ptr<realtime::IAutoReconnect> reconnect,
                   std::function<void(EnterResponsePtr)> onFirstResume = {});
  void Tick(float deltaTime);

  // True while a player who joins midway waits for the server to confirm the wave.
  bool IsMidwayReadyWaiting() const;
  int ReserveOperationCount() const { return mainRoutine.ReserveOperationCount(); }
  BattleComposition& Parts() const { return battle; }

 protected:
  explicit BattleControllerBase(std::unique_ptr<BattleComposition> composition);
  void Stop();  // ends all tasks and subscriptions; destructors of derived classes call it first

  // ---- starting and catching up
  void InitializeCamera();
  void SyncOptions(const messages::BattleEnterResponse& response);
  void PlayStageEffects() const;  // starts the effects again, except in low-battery mode
  void StartWaveForEverybody() const;
  // Runs a task and leaves the battle if it fails. For work without which the wave can't be fought.
  rx::Disposable RunOrExit(engine::Task<> work) { return ExitOnFailure(std::move(work)).Owned(); }
  // Creates the missing characters and updates the others.
  virtual engine::Task<> PrepareTeams(EnterResponsePtr response) = 0;
  // Calls PrepareTeams for a midway join, and repeats it if the client resumes meanwhile. Returns the server's latest
  // answer.
  engine::Task<EnterResponsePtr> BuildTeams(EnterResponsePtr response);
  virtual engine::Task<> ResumeAsync(EnterResponsePtr response) = 0;
  // Returns null and logs a warning if the client isn't in the room.
  engine::Task<std::shared_ptr<const messages::MidwayReadyResponse>> AskMidwayReady(uint8_t wave);
  void OnMidwayReady(const messages::MidwayReadyResponse& answer, uint8_t wave, messages::TargetResumeResponse targets);

  // ---- ending
  // Starts an ending, unless there is one already. It stops all other tasks of the battle.
  void End(const std::function<engine::Task<>()>& ending);
  void ForceExit();
  virtual engine::Task<> StartRetire() { return ChangeScene(); }
  virtual engine::Task<> WaitForEndScene();  // fades the screen to black
  engine::Task<> ChangeScene();
  engine::Task<> ShowClosingShot(bool isWin);
  virtual void ClearStageForResult() = 0;
  void HideInformation() const;
  static engine::Playback PlayResultMusic(bool isWin);

  rx::CompositeDisposable& Disposable() override { return battleDisposable; }

 private:
  void Update(float dt) override;
  engine::Task<> ExitOnFailure(engine::Task<> work);
  engine::Task<> QuitAfterFailedResume();
  void RemoveAbsentPlayers(const messages::BattleEnterResponse& response);
  engine::Task<> LeaveOnFailure(engine::Task<> ending);
  engine::Task<> RemoveRetirePlayerRoutine(int16_t id);

  const std::unique_ptr<BattleComposition> composition;
  const std::unique_ptr<SupportSkillPresenter> supportSkillPresenter;  // null except in a guild war
  const std::unique_ptr<ISupportSkillInteractor> supportSkillInteractor;
  MainRoutinePresenter presenter;
  bool isSceneEnded = false;
  bool isBuilding = false;
  EnterResponsePtr laterEntry;  // from a resume during BuildTeams

 protected:
  BattleComposition& battle;
  MainRoutine mainRoutine;
  WaveBuilder builder;
  rx::CompositeDisposable battleDisposable;  // for the current wave
  rx::CompositeDisposable resumeDisposable;
  rx::SerialDisposable waveRoutine;  // from the end of a wave to the start of the next one
  rx::SerialDisposable midwayReadyDisposable;
};

}  // namespace battle
