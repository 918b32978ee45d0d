// The page with the result in the arena, and the popup for a new arena rank.

#pragma once

#include "features/battle/results/pages/battle_result_page.h"
#include "features/common/rewards/experience/progress_bar.h"
#include "features/common/rewards/experience/status_group.h"
#include "features/dungeons/arena/ranks/dungeon_arena_rank_icon_view.h"
#include "ui/messages/fighting_power_dialog_view.h"

namespace battle {

// The bar of rank points fills once for each rank.
class ArenaResultPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::Task<> Reveal() override;

  engine::Ref<engine::Text> rankingRewardLabel{this, "rankingRewardLabel"};
  engine::Ref<engine::Text> rankingRewardIncreaseLabel{this, "rankingRewardIncreaseLabel"};
  engine::Ref<engine::Text> arenaPointsRewardLabel{this, "arenaPointsRewardLabel"};
  engine::Ref<engine::Text> arenaPointsRewardIncreaseLabel{this, "arenaPointsRewardIncreaseLabel"};
  engine::Ref<engine::Text> toNextRank{this, "toNextRank"};
  engine::Ref<dungeons::DungeonArenaRankIconView> rankIcon{this, "rankIcon"};
  engine::Ref<common::ProgressBar> arenaRankBar{this, "arenaRankBar"};

  proto::BattleClearParam before, after;
};

class RankUpPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::Task<> Reveal() override;

  engine::Ref<dungeons::DungeonArenaRankIconView> rankBefore{this, "rankBefore"}, rankAfter{this, "rankAfter"};
  engine::Ref<common::StatusGroup> statusGroup{this, "statusGroup"};
  engine::Ref<ui::FightingPowerDialogView> powerDialog{this, "powerDialog"};
};

}  // namespace battle
