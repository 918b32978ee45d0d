#include "features/guild/dungeon/rules/dungeon_guild_stage.h"

#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/guild.pb.h"

namespace guild {

using common::RewardFlagType;

namespace {

master::RowPtr<pmaster::GuildDungeonReward> RewardsOf(uint32_t stageId) {
  return master::FirstWith<&pmaster::GuildDungeonReward::stage_id>(stageId);
}

}  // namespace

std::vector<dungeons::DungeonRankingBonus> DungeonGuildStage::RankingBonusList(uint32_t stageId) {
  const auto rewards = RewardsOf(stageId);
  if (!rewards || rewards->ranking_reward_id() == 0) return {};
  std::vector<dungeons::DungeonRankingBonus> ranges;
  for (const auto* row : master::AllWith<&pmaster::RankingReward::id>(rewards->ranking_reward_id())) {
    auto range = dungeons::DungeonRankingBonus::Of(*row);
    if (!range.receiveBonus.bonusList.empty()) ranges.push_back(std::move(range));
  }
  return ranges;
}

std::vector<common::ReceiveBonus> DungeonGuildStage::CreateRewards() const {
  auto groups = DungeonStage::CreateRewards();
  const auto own = RewardsOf(Id());
  if (!own) return groups;
  const auto add = [&groups](uint32_t groupId, RewardFlagType type) {
    using common::BonusFactory;
    groups.push_back({"", BonusFactory::CreateListByGroupID(groupId, BonusFactory::ListType::Hatena), type});
  };
  add(own->clear_reward_group_id(), RewardFlagType::Clear);
  add(own->battle_reward_group_id(), RewardFlagType::Entry);
  return groups;
}

}  // namespace guild
