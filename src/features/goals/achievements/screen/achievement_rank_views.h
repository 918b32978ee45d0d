// The player's rank above the list of achievements, and the dialog with all ranks.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "features/character/stats/efficiency_views.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/goals/achievements/rules/achievement_rank.h"
#include "ui/buttons/badge_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"

namespace goals {

class AchievementRankStatusView : public engine::Component {
 public:
  void Show(const AchievementRankDefinition& rank, uint64_t totalExp);
  void ShowDailyBonus(bool canGain);
  rx::Observable<rx::Unit> ObserveOpenRankList() const { return buttonToOpenRankList->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveGainDailyBonus() const { return buttonToGainDailyBonus->ObserveClick(); }

 private:
  engine::Ref<engine::Image> rankIcon{this, "rankIcon"};
  engine::Ref<engine::Text> rankName{this, "rankName"}, exp{this, "exp"}, percentage{this, "percentage"};
  engine::Ref<engine::Slider> meter{this, "meter"};
  engine::Ref<engine::Button> buttonToOpenRankList{this, "buttonToOpenRankList"},
      buttonToGainDailyBonus{this, "buttonToGainDailyBonus"};
  engine::Ref<engine::Text> dailyBonusLabel{this, "dailyBonusLabel"};
  engine::Ref<ui::BadgeView> dailyBonusBadge{this, "dailyBonusBadge"};
};

class AchievementRankListElement : public engine::Component {
 public:
  void SetRank(const AchievementRankDefinition& rank, bool isCurrent);

 private:
  void Created() override { dailyBonus->OpenDetailsOnTap(); }

  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> rankName{this, "rankName"};
  engine::Ref<character::BattleEfficiencyModificationSnapshotView> buff{this, "buff"};
  engine::Ref<engine::SceneObject> noBuff{this, "noBuff"}, activeFrame{this, "activeFrame"};
  engine::Ref<common::BonusIconListView> dailyBonus{this, "dailyBonus"};
};

class AchievementRankListWindow : public ui::InformationDialogView {
 public:
  // The list starts at the player's rank.
  void SetRanks(std::vector<AchievementRankDefinition> ranks, uint32_t currentRank);

 private:
  engine::Ref<ui::VerticalScrollView> rankList{this, "rankList"};
};

}  // namespace goals
