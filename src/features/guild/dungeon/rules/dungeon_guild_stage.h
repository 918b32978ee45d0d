// A stage of the guild dungeon. Beside the usual rewards it has one for clearing it, one for taking part, and one for
// each range of places by damage.

#pragma once

#include "features/dungeons/stages/rules/bonuses/dungeon_ranking_bonus.h"
#include "features/dungeons/stages/rules/dungeon_stage.h"

namespace guild {

class DungeonGuildStage : public dungeons::DungeonStage {
 public:
  using DungeonStage::DungeonStage;

  // By damage; ranges without a reward are left out.
  static std::vector<dungeons::DungeonRankingBonus> RankingBonusList(uint32_t stageId);

 private:
  std::vector<common::ReceiveBonus> CreateRewards() const override;
};

}  // namespace guild
