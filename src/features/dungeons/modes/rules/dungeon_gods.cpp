/*
 * Builds the reward lists and countdown texts of the gods dungeon. The AngelBattleReward row found
 * by stage id decides what a stage shows: without it the lists are empty, and with it the usual
 * rewards are followed by those for winning and joining.
 */
#include "features/dungeons/modes/rules/dungeon_gods.h"

#include "app/text/localized_format_string.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "pmaster/dungeon.pb.h"

namespace dungeons {

using app::Term;
using common::BonusFactory;
using common::RewardFlagType;

namespace {

master::RowPtr<pmaster::AngelBattleReward> RewardsOf(uint32_t stageId) {
  return master::FirstWith<&pmaster::AngelBattleReward::stage_id>(stageId);
}

}  // namespace

std::vector<DungeonRankingBonus> DungeonGodsStage::RankingBonusList(uint32_t stageId) {
  const auto rewards = RewardsOf(stageId);
  // A stage can have the row and still no ranking rewards; the id is then 0 and nothing is looked
  // up.
  if (!rewards || rewards->damage_ranking_reward_id() == 0) return {};
  std::vector<DungeonRankingBonus> bands;
  // The rows of one ranking share their id, one row for each range of places, so this finds
  // several.
  for (const auto* row : master::AllWith<&pmaster::RankingReward::id>(rewards->damage_ranking_reward_id()))
    bands.push_back(DungeonRankingBonus::Of(*row));
  return bands;
}

std::vector<common::ReceiveBonus> DungeonGodsStage::CreateRewards() const {
  const auto own = RewardsOf(Id());
  if (!own) return {};
  auto groups = DungeonStage::CreateRewards();
  const auto add = [&groups](uint32_t groupId, RewardFlagType type) {
    // Nothing is tested here, so a block is added even if its group gives an empty list.
    groups.push_back({"", BonusFactory::CreateListByGroupID(groupId, BonusFactory::ListType::Hatena), type});
  };
  add(own->clear_reward_group_id(), RewardFlagType::Clear);
  add(own->join_reward_group_id(), RewardFlagType::Entry);
  return groups;
}

std::vector<common::ReceiveBonus> DungeonGodsStage::CreateFirstClearRewards() const {
  // The row only decides whether anything is shown; the rewards themselves are the base's.
  return RewardsOf(Id()) ? DungeonStage::CreateFirstClearRewards() : std::vector<common::ReceiveBonus>();
}

std::string DungeonGodsRemainTime::GetOverDayRemainTimeString(engine::DateTime) const {
  // The date isn't used. A span of 2 days and 5 hours reads as 2 days.
  return Term("Days", span.Days());
}
std::string DungeonGodsRemainTime::RemainText() const { return Term("Dungeon/GodsRemainTimeOpen"); }
std::string DungeonGodsRemainTime::CloseLimitText() const { return Term("Dungeon/GodsRemainTimeClose"); }
std::string DungeonGodsRemainTime::ToOpenText() const { return Term("Dungeon/GodsRemainTimeOpen"); }

}  // namespace dungeons
