// Runs one battle on the battle scene: what ordinary battles and those of a guild war have in common. The scene's root
// calls InitializeAsync, one of the two starts and StartResume, and then Update in every frame.

#pragma once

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
  virtual engine::Task<> MidwayStartAsync(EnterResponsePtr response) = 0;  // into a battle that is running
  // From now on a lost connection is repaired. With `onFirstResume`, the first success goes there instead.
  void StartResume(std::shared_ptr<realtime::IAutoReconnect> reconnect,
                   std::function<void(EnterResponsePtr)> onFirstResume = {});
  void Tick(float deltaTime);

  // A player who joins midway has not agreed with the server on the wave yet.
  bool IsMidwayReadyWaiting() const;
  int ReserveOperationCount() const { return mainRoutine.ReserveOperationCount(); }
  BattleComposition& Parts() const { return battle; }

 protected:
  explicit BattleControllerBase(std::unique_ptr<BattleComposition> composition);
  void Stop();  // all tasks and subscriptions; a derived destructor calls it first

  // ---- starting and catching up
  void InitializeCamera();
  void SyncOptions(const messages::BattleEnterResponse& response);
  void PlayStageEffects() const;  // from their start; none in low-battery mode
  void StartWaveForEverybody() const;
  // For the work without which the wave can't be fought: if it fails, the battle is left.
  rx::Disposable RunOrExit(engine::Task<> work) { return ExitOnFailure(std::move(work)).Owned(); }
  // Creates who is missing, and resumes the others.
  virtual engine::Task<> PrepareTeams(EnterResponsePtr response) = 0;
  // The same for a midway start, which no resume interrupts. Returns the youngest answer of the server.
  engine::Task<EnterResponsePtr> BuildTeams(EnterResponsePtr response);
  virtual engine::Task<> ResumeAsync(EnterResponsePtr response) = 0;
  // Null, with a warning, when the client is not in the room.
  engine::Task<std::shared_ptr<const messages::MidwayReadyResponse>> AskMidwayReady(uint8_t wave);
  void OnMidwayReady(const messages::MidwayReadyResponse& answer, uint8_t wave, messages::TargetResumeResponse targets);

  // ---- ending
  // Starts the ending, unless another has begun. It is the only task that runs the battle from then on.
  void End(const std::function<engine::Task<>()>& ending);
  void ForceExit();
  // Waits for the screen to catch up with the end of the battle. The ending must come whatever that fails at: by then
  // the player can't even give up.
  static engine::Task<> SettleDespiteFailure(engine::Task<> settling);
  virtual engine::Task<> StartRetire() { return ChangeScene(); }
  virtual engine::Task<> WaitForEndScene();  // covers the screen
  engine::Task<> ChangeScene();
  engine::Task<> ShowClosingShot(bool isWin);
  virtual void ClearStageForResult() = 0;
  void HideInformation() const;
  static void PlayResultMusic(bool isWin);

  rx::CompositeDisposable& Disposable() override { return battleDisposable; }

 private:
  void Update(float dt) override;
  engine::Task<> ExitOnFailure(engine::Task<> work);
  engine::Task<> QuitAfterFailedResume();
  void RemoveAbsentPlayers(const messages::BattleEnterResponse& response);
  engine::Task<> LeaveOnFailure(engine::Task<> ending);
  engine::Task<> RemoveRetirePlayerRoutine(int16_t id);

  const std::unique_ptr<BattleComposition> composition;
  const std::unique_ptr<SupportSkillPresenter> supportSkillPresenter;  // only in a guild war
  const std::unique_ptr<ISupportSkillInteractor> supportSkillInteractor;
  MainRoutinePresenter presenter;
  bool isSceneEnded = false;
  bool isBuilding = false;
  EnterResponsePtr laterEntry;  // of a resume meanwhile

 protected:
  BattleComposition& battle;
  MainRoutine mainRoutine;
  WaveBuilder builder;
  rx::CompositeDisposable battleDisposable;  // of the current wave
  rx::CompositeDisposable resumeDisposable;
  rx::SerialDisposable waveRoutine;  // from a wave's end to the next one's start
  rx::SerialDisposable midwayReadyDisposable;
};

}  // namespace battle
