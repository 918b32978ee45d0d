#include "features/dungeons/stages/detail/dungeon_bonus_list_scroll_view.h"

#include "features/battle/results/widgets/reward_group_icon.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/dungeons/stages/detail/show_cells.h"

namespace dungeons {

void DungeonBonusListScrollView::SetDungeonStage(const StagePtr& stage) {
  changes.Clear();
  if (!stage) return;
  changes = stage->ObserveRewardsChanged().Subscribe(
      [this, stage](auto) { CreateRewards(stage->ReceiveBonusList(stage->WasWon()), stage->WasWon()); });
}

void DungeonBonusListScrollView::CreateRewards(const std::vector<common::ReceiveBonus>& groups, bool isClear) {
  struct Reward {
    common::RewardFlagType type;
    common::Bonus bonus;
    bool isEvent;
  };
  std::vector<Reward> rewards;
  for (const auto& group : groups) {
    for (const auto& bonus : group.bonusList) rewards.push_back({group.rewardType, bonus, group.isEvent});
  }
  ShowCells<battle::RewardGroupIcon>(*list, std::move(rewards), [isClear](auto& icon, const Reward& reward) {
    icon.Setup(reward.type, reward.bonus, isClear && reward.type == common::RewardFlagType::FirstClear, reward.isEvent);
  });
}

void DungeonBonusListScrollView::CreateList(uint32_t rewardGroupId) {
  using common::BonusFactory;
  CreateRewards({{.bonusList = BonusFactory::CreateListByGroupID(rewardGroupId, BonusFactory::ListType::Hatena)}},
                false);
}

}  // namespace dungeons
