#include "features/battle/results/widgets/reward_group.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "features/battle/results/widgets/number_format.h"

namespace battle {

void RewardGroup::Setup(const std::vector<BattleResultReward>& rewards, uint32_t unobtainedCount,
                        uint64_t monsterSlainDodo) {
  rewardCount = rewards.size();
  for (size_t i = 0; i < rewardIcons.size(); ++i) {
    rewardIcons[i]->Object().SetActive(i < rewardCount);
    rewardIcons[i]->Conceal();
    if (i < rewardCount) rewardIcons[i]->Setup(rewards[i].rewardType, rewards[i].bonus);
  }
  emptyLabel->SetActive(rewards.empty());
  hasMonsterSlainDodo = monsterSlainDodo != 0;
  monsterSlainDodoValue->SetText("+" + Separated(monsterSlainDodo));
  hasInsufficientSpace = unobtainedCount != 0;
  insufficientSpaceLabel->SetText(app::Term("BattleResult/UnobtainedRewards", unobtainedCount));
}

engine::Task<> RewardGroup::Show() {
  monsterSlainRoot->SetActive(hasMonsterSlainDodo);
  monsterSlainEffect->SetActive(hasMonsterSlainDodo);
  const size_t shown = std::min(rewardCount, rewardIcons.size());
  for (size_t i = 0; i < shown; ++i) {
    rewardIcons[i]->Reveal();
    co_await engine::Seconds(waitTimeAfterShow);
  }
  plusLabel->SetText(app::Term("BattleResult/MoreRewards", rewardCount - shown));
  plusLabel->Object().SetActive(shown < rewardCount);
  insufficientSpaceLabel->Object().SetActive(hasInsufficientSpace);
}

void RewardGroup::Clear() {
  for (const auto cell : rewardIcons) cell->Clear();
}

}  // namespace battle
