// Pages with the rewards of a battle.

#pragma once

#include "features/battle/results/pages/battle_result_page.h"
#include "features/battle/results/widgets/reward_group.h"
#include "features/common/rewards/experience/job_experience_progress_bar_view.h"

namespace battle {

// The clear rank, from SSS to B. Hidden if there is no rank.
class ClearRankView : public engine::Component {
 public:
  void SetRank(proto::BattleClearRank::Enum rank);

 private:
  engine::Ref<engine::Text> letters{this, "letters"};
};

class RewardsPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;
  void Clear() override { rewardGroup->Clear(); }

 private:
  engine::Task<> Reveal() override { return rewardGroup->Show(); }

  engine::Ref<RewardGroup> rewardGroup{this, "rewardGroup"};
};

// The clear rank on a battlefield, with its rewards.
class RankRewardPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;
  void Clear() override { rewardGroup->Clear(); }

 private:
  engine::Task<> Reveal() override { return rewardGroup->Show(); }

  engine::Ref<ClearRankView> rank{this, "rank"};
  engine::Ref<RewardGroup> rewardGroup{this, "rewardGroup"};
};

// The clear rank in a treasure dungeon, with the coins and the experience.
class RankPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::Task<> Reveal() override { return experience->Show(); }

  engine::Ref<ClearRankView> rank{this, "rank"};
  engine::Ref<engine::Text> rewardLabel{this, "rewardLabel"};
  engine::Ref<engine::Text> bonusRewardLabel{this, "bonusRewardLabel"};
  engine::Ref<common::JobExperienceProgressBarView> experience{this, "experience"};
};

}  // namespace battle
