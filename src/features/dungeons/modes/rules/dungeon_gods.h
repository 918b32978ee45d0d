// The gods dungeon: raids that open for a while. Beside the usual rewards a stage has one for joining, one for winning
// and one for each range of places by damage.

#pragma once

#include "features/dungeons/stages/rules/bonuses/dungeon_ranking_bonus.h"
#include "features/dungeons/stages/rules/dungeon_stage.h"
#include "features/dungeons/stages/rules/time/dungeon_remain_time.h"

namespace dungeons {

class DungeonGodsStage : public DungeonStage {
 public:
  using DungeonStage::DungeonStage;

  // The rewards by places in the damage ranking; empty for a stage without them.
  static std::vector<DungeonRankingBonus> RankingBonusList(uint32_t stageId);

 private:
  // A stage without an AngelBattleReward row shows no rewards.
  std::vector<common::ReceiveBonus> CreateRewards() const override;
  std::vector<common::ReceiveBonus> CreateFirstClearRewards() const override;
};

// The countdown of a raid: it shows whole days and never a date.
class DungeonGodsRemainTime : public DungeonRemainTime {
 public:
  using DungeonRemainTime::DungeonRemainTime;

  bool IsShowUntilText() const override { return false; }
  std::string GetOverDayRemainTimeString(engine::DateTime date) const override;
  std::string RemainText() const override;
  std::string CloseLimitText() const override;
  std::string ToOpenText() const override;
};

}  // namespace dungeons
