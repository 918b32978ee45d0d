// The scene "achievement_equipment": a tab for each place that equipment is worn, in it one for each kind of growth,
// and the achievements of that.

#pragma once

#include "features/character/achievement_equipment/screen/equipment_achievement_view.h"
#include "features/common/header/header_menu_view.h"
#include "scene/navigation/root_behaviour.h"
#include "ui/lists/scroll_view.h"
#include "ui/tabs/tab_button_group.h"

namespace character {

class AchievementEquipmentRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void SetUpPositions();
  void SelectPosition(size_t index);  // and its first type
  void SelectType(size_t index);
  void Refresh();
  void ShowList();
  engine::Task<> Receive(const pmaster::AchievementEquipment* step);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<ui::TabButtonGroup> positionTabs{this, "positionTabs"}, typeTabs{this, "typeTabs"};
  engine::Ref<ui::HorizontalScrollView> achievementScrollView{this, "achievementScrollView"};
  engine::Ref<engine::Text> totalPower{this, "totalPower"};
  engine::Ref<engine::Button> powerButton{this, "powerButton"}, stampRewardButton{this, "stampRewardButton"};
  engine::Ref<engine::SceneObject> stampRewardBadge{this, "stampRewardBadge"};

  engine::DateTime openedAt;  // what opens during the visit is shown at the next
  std::vector<AchievementsOfPosition> positions;
  std::vector<uint32_t> shownOrder;  // of the chosen type's achievements, by their ids
  std::vector<ui::TabNodePtr> positionNodes, typeNodes;
  size_t position = 0, type = 0;
  rx::CompositeDisposable typeSelections;
  rx::Subject<const pmaster::AchievementEquipment*> receipts;
};

}  // namespace character
