// The scene "anima": a tab for each category, in it one for each area, and the animas of that.

#pragma once

#include "features/character/animas/screen/anima_area_rewards_view.h"
#include "features/character/animas/screen/anima_view.h"
#include "features/common/header/header_menu_view.h"
#include "features/common/unlocks/rules/stage_repository.h"
#include "scene/args/character_args.h"
#include "scene/navigation/root_behaviour.h"
#include "ui/lists/scroll_view.h"
#include "ui/tabs/tab_button_group.h"

namespace character {

class AnimaSceneRoot : public scene::RootBehaviour {
 public:
  AnimaSceneRoot();

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  using Animas = std::vector<const Anima*>;
  using Action = std::function<engine::Task<>()>;
  struct CategoryTab {
    const AnimaCategory* category;
    ui::TabNodePtr node;
    bool hasBadge;
  };

  // Puts tabs with a badge first. Called again when a tab loses its badge.
  void SortCategoryTabs();
  void SelectCategory(const AnimaCategory& category);
  void SelectArea(size_t index);
  void Refresh();
  void RefreshTabs();
  void ShowAnimas();

  void Handle(const Anima& anima, AnimaView::Action action);
  engine::Task<> PutOne(const Anima* anima);
  engine::Task<> PutAll();
  // Returns how many tokens were used, once the player has seen what has risen.
  engine::Task<uint32_t> Put(Animas targets);
  engine::Task<> ReceiveReward(const AnimaAreaRewardStep* step);
  engine::Task<> GoTo(uint32_t stageId);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<ui::TabButtonGroup> categoryTabs{this, "categoryTabs"}, upperTabButtonGroup{this, "upperTabButtonGroup"};
  engine::Ref<ui::HorizontalScrollView> animaNodeScrollView{this, "animaNodeScrollView"};
  engine::Ref<AnimaAreaRewardsView> rewardsView{this, "rewardsView"};
  engine::Ref<engine::Button> buttonToPutAll{this, "buttonToPutAll"};

  std::shared_ptr<scene::AnimaArgs> args;
  const std::vector<AnimaCategory> categories = FindAnimaCategories();
  common::StageRepositoryByStoredContext stages;
  std::vector<CategoryTab> tabs;
  std::vector<ui::TabNodePtr> areaNodes;
  const AnimaCategory* currentCategory = nullptr;
  const AnimaArea* currentArea = nullptr;
  rx::CompositeDisposable categorySelections, areaSelections;
  rx::Subject<Action> requests;  // dropped while one runs
  rx::SerialDisposable targetDialog;
};

}  // namespace character
