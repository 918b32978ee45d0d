// The sequence of every battle but those of a guild war: the start, wave after wave, and the way to the result.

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
    Loading,     // until the server's first wave
    Moving,      // from a wave's end until the next one stands on the stage
    Fighting,    // or about to: the server says when
    CatchingUp,  // a midway join or a resume: the wave shown here may be another than the server's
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
  const bool isAutoResult;      // the result screens advance by themselves
  const bool isAutoResultSkip;  // a party goes on without the result of a win
  Phase phase = Phase::Loading;
  std::optional<messages::NextWaveReponse> laterWave;  // the server has gone on before this client could follow
};

}  // namespace battle
