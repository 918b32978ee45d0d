// Shows that the achievement rank has risen, until the player taps.

#pragma once

#include "engine/ui/image.h"
#include "features/character/stats/efficiency_views.h"
#include "features/goals/achievements/rules/achievement_rank.h"
#include "features/items/blacksmith/results/blacksmith_result_view.h"

namespace goals {

class AchievementRankUpView : public items::BlacksmithResultView {
 public:
  // Done when the entrance animation has ended.
  engine::Task<> Play(AchievementRankDefinition previous, AchievementRankDefinition current, items::PowerChange power);

 private:
  engine::Ref<engine::Image> previousIcon{this, "previousIcon"}, currentIcon{this, "currentIcon"};
  engine::Ref<engine::Text> previousRank{this, "previousRank"}, currentRank{this, "currentRank"};
  engine::Ref<character::BattleEfficiencyDifferenceView> battleEfficiencyView{this, "battleEfficiencyView"};
};

}  // namespace goals
