// A stage whose waves, power and rewards follow from the risk of its area.

#pragma once

#include "features/dungeons/stages/rules/dungeon_stage.h"

namespace pmaster {
class RiskDungeon;
}

namespace dungeons {

class DungeonRiskStage : public DungeonStage {
 public:
  // Shows the area's current risk. Throws InvalidOperation if the master data lacks it.
  DungeonRiskStage(const pmaster::Stage& row, Parts parts);
  // Shows the given risk instead.
  DungeonRiskStage(const pmaster::Stage& row, const pmaster::RiskDungeon& risk, Parts parts);

  uint32_t Risk() const;
  uint32_t RecommendedBattlePower() const override;
  // The waves of the shown risk.
  uint32_t FixedStageSequenceId() const override;

 private:
  DungeonStageAppearanceMonsters CreateAppearanceMonsters() const override;
  std::vector<common::ReceiveBonus> CreateRewards() const override;
  std::vector<common::ReceiveBonus> CreateFirstClearRewards() const override { return {}; }

  const pmaster::RiskDungeon& risk;
};

}  // namespace dungeons
