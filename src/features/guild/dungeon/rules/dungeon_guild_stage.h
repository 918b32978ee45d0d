// A stage of the guild dungeon. It has additional rewards for clearing it, for taking part, and for a place in the
// ranking by damage.

#pragma once

#include "features/dungeons/stages/rules/bonuses/dungeon_ranking_bonus.h"
#include "features/dungeons/stages/rules/dungeon_stage.h"

namespace guild {

class DungeonGuildStage : public dungeons::DungeonStage {
 public:
  using DungeonStage::DungeonStage;

  // Returns the rewards of the ranking by damage, without places that have none.
  static std::vector<dungeons::DungeonRankingBonus> RankingBonusList(uint32_t stageId);

 private:
  std::vector<common::ReceiveBonus> CreateRewards() const override;
};

}  // namespace guild
