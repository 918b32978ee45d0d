// Runs the sequence of all battles except guild wars: the start, the waves, and the change to the result.

#pragma once

#include <optional>

#include "features/battle/sequence/battle_controller_base.h"

namespace battle {

class IBattleResultTransition;

class BattleController final : public BattleControllerBase {
 public:
  explicit BattleController(std::unique_ptr<BattleComposition> composition);
  ~BattleController() override { Stop(); }

  engine::Task<> InitializeAsync() override;
  engine::Task<> StartAsync(EnterResponsePtr response) override;
  engine::Task<> MidwayStartAsync(EnterResponsePtr response) override;

 private:
  using Decks = WaveBuilder::Decks;

  enum class Phase : uint8_t {
    Loading,     // until the server starts the first wave
    Moving,      // from the end of a wave until the next wave is on the stage
    Fighting,    // the wave is on the stage; the server starts it
    CatchingUp,  // after a midway join or a resume, until the server confirms the wave
    Ended,
  };

  // ---- waves
  void Start(const Decks& enemies) override;
  void WaveEnd(const messages::NextWaveReponse& response) override;
  std::optional<messages::NextWaveReponse> TakeLaterWave();
  engine::Task<> ChangeWave(messages::NextWaveReponse next);
  engine::Task<> StartWaveRoutine(Decks enemies);
  engine::Task<> InitializeNextWave(Decks enemies);
  void ReleaseWave();

  // ---- catching up
  engine::Task<> ResumeAsync(EnterResponsePtr response) override;
  engine::Task<> PrepareTeams(EnterResponsePtr response) override;
  engine::Task<> MidwayReadyUntilSuccess(messages::NextWaveReponse next, messages::TargetResumeResponse targets);

  // ---- endings
  void Exit(messages::BattleResultType result, const BattleClearPtr& battleClear) override;
  engine::Task<> EndWhenSettled(messages::BattleResultType result, BattleClearPtr battleClear);
  engine::Task<> StartWin(messages::BattleResultType result, BattleClearPtr battleClear);
  engine::Task<> StartLose(BattleClearPtr battleClear);
  engine::Task<> StartRetire() override;
  engine::Task<> WaitForLose(bool retire);
  engine::Task<> LowBatteryModeResult();
  void FollowRepeatRun();
  engine::Task<> WaitForEndScene() override;
  void ClearStageForResult() override { ReleaseWave(); }
  scene::SceneArgPtr CreateResultArgs(BattleClearPtr battleClear) const;

  const std::shared_ptr<IBattleResultTransition> resultTransition;
  const bool isAutoResult;      // the result screens continue without taps
  const bool isAutoResultSkip;  // a party skips the result screen after a victory
  Phase phase = Phase::Loading;
  std::optional<messages::NextWaveReponse> laterWave;  // a change of the wave that has arrived too early
};

}  // namespace battle
