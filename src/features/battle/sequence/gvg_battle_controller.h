// The sequence of a guild war's battle: one wave, both teams from the start, and no result scene. The connection stays,
// since the war goes on in it.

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
  // Both are an InvalidOperation.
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
