// The scene "achievement", with the player's rank and a tab for each category.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/goals/achievements/rules/achievement_repository.h"
#include "features/goals/achievements/screen/achievement_list_item.h"
#include "features/goals/achievements/screen/achievement_rank_views.h"
#include "scene/navigation/root_behaviour.h"
#include "ui/tabs/tab_button_group.h"

namespace goals {

class AchievementSceneRoot : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  using Sequences = std::vector<const AchievementSequence*>;
  // The sequences are sorted when the tab is first shown, and after each reward.
  struct Tab {
    const AchievementCategory* category;
    ui::TabNodePtr node;
    Sequences sequences;
    bool isSorted = false;
    glm::vec2 position{0};
  };

  void SetUpTabs();
  void UpdateBadges();
  void ShowTab(size_t index);
  void ShowList();
  void ShowRank();
  void OpenRankList();
  engine::Task<> ReceiveReward(const AchievementSequence* sequence);
  engine::Task<> GainDailyBonus();

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<AchievementRankStatusView> rankStatusView{this, "rankStatusView"};
  engine::Ref<ui::TabButtonGroup> upperTabButtonGroup{this, "upperTabButtonGroup"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};

  AchievementRepository achievements;
  std::vector<AchievementRankDefinition> ranks = FindAchievementRanks();
  std::vector<Tab> tabs;
  size_t current = 0;
  rx::Subject<const AchievementSequence*> onReceiveReward;
};

}  // namespace goals
