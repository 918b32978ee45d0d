/*
 * Turns a ranking reward row into a range of ranks with its bonuses, and writes that range as
 * text.
 */
#include "features/dungeons/stages/rules/bonuses/dungeon_ranking_bonus.h"

#include "engine/text/format.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "pmaster/dungeon.pb.h"

namespace dungeons {

DungeonRankingBonus DungeonRankingBonus::Of(const pmaster::RankingReward& row) {
  using common::BonusFactory;
  return {row.upper(),
          row.lower(),
          {.bonusList = BonusFactory::CreateListByGroupID(row.reward_group_id(), BonusFactory::ListType::Hatena)}};
}

std::string DungeonRankingBonus::RankingRangeString() const {
  // A range of one rank is shown as a single number: 1 to 1 gives "1", not "1 ～ 1".
  return upperRank == lowerRank ? std::to_string(upperRank) : engine::Format("{0} ～ {1}", upperRank, lowerRank);
}

}  // namespace dungeons
