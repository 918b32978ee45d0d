// Runs the sequence of a guild war's battle: a single wave, in which both teams are present from the start, without a
// result scene. The connection stays open for the war.

#pragma once

#include "features/battle/sequence/battle_controller_base.h"

namespace battle {

class GvGBattleController final : public BattleControllerBase {
 public:
  explicit GvGBattleController(std::unique_ptr<BattleComposition> composition)
      : BattleControllerBase(std::move(composition)) {}
  ~GvGBattleController() override { Stop(); }

  engine::Task<> InitializeAsync() override;
  engine::Task<> StartAsync(EnterResponsePtr response) override;
  engine::Task<> MidwayStartAsync(EnterResponsePtr response) override;

 private:
  // A guild war has a single wave, so these functions throw InvalidOperation.
  void Start(const std::vector<messages::DeckResponse>&) override;
  void WaveEnd(const messages::NextWaveReponse&) override;

  engine::Task<> PrepareTeams(EnterResponsePtr response) override;
  engine::Task<> StartWaveAsync();
  engine::Task<> ResumeAsync(EnterResponsePtr response) override;
  engine::Task<> MidwayReadyUntilSuccess(EnterResponsePtr response);

  void Exit(messages::BattleResultType result, const BattleClearPtr&) override;
  engine::Task<> EndWhenSettled(messages::BattleResultType result);
  engine::Task<> ShowResult(bool isWin);
  void ClearStageForResult() override;
};

}  // namespace battle
