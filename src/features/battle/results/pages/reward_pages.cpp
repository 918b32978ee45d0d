/*
 * Fills the reward and rank pages from the battle result model. Each Setup writes its values into
 * the page's widgets and returns a PageFlow that describes how the page behaves in the sequence.
 * The reward groups and the experience bar are only prepared here; their animation starts later,
 * when Reveal calls Show, so Setup must run first.
 */
#include "features/battle/results/pages/reward_pages.h"

#include "engine/ui/theme.h"
#include "features/battle/results/pages/experience_pages.h"
#include "features/battle/results/widgets/number_format.h"

namespace battle {

void ClearRankView::SetRank(proto::BattleClearRank::Enum rank) {
  constexpr struct {
    const char* letters;
    const char* color;
  } kLooks[] = {{"SSS", "rarityLr"}, {"SS", "rarityUr"}, {"S", "raritySr"}, {"A", "rarityR"}, {"B", "rarityHn"}};

  // A rank below Sss gives a negative difference, which wraps to a huge size_t, so one comparison
  // rejects ranks on both sides of the table. The table must follow the enum's order: Sss gives 0
  // and "SSS", the next value gives 1 and "SS".
  const auto index = static_cast<size_t>(rank - proto::BattleClearRank::Sss);
  Object().SetActive(index < std::size(kLooks));
  if (index >= std::size(kLooks)) return;
  letters->SetText(kLooks[index].letters);
  letters->SetColor(engine::ThemeColor(kLooks[index].color));
}

PageFlow RewardsPage::Setup(const BattleResultModel& model) {
  rewardGroup->Setup(model.rewards, model.clear.ng_rewards_count(), model.clear.monster_slain_dodo());
  return {};
}

PageFlow RankRewardPage::Setup(const BattleResultModel& model) {
  rank->SetRank(model.clear.clear_rank());
  rewardGroup->Setup(model.rewards, model.clear.ng_rewards_count(), 0);
  return {.shouldClear = true};
}

PageFlow RankPage::Setup(const BattleResultModel& model) {
  rank->SetRank(model.clear.clear_rank());
  rewardLabel->SetText(Separated(model.clear.treasure_clear_dodo()));
  bonusRewardLabel->SetText(Separated(model.clear.treasure_additional_dodo()));
  SetupExperience(*experience, model);
  return PageFlow::OwnScreenIf(true);
}

}  // namespace battle
