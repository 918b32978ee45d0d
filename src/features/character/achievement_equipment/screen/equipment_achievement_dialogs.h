// Dialogs for the total bonus of the received steps, and for the rewards for their stamps.

#pragma once

#include "features/character/achievement_equipment/rules/equipment_achievements.h"
#include "features/character/stats/rules/parameter_set.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"

namespace character {

// Shows whatever parameters it is given and doesn't follow the stored data, so an open dialog
// keeps the values from the moment of the tap.
class AchievementParameterDialogView : public ui::InformationDialogView {
 public:
  void Setup(const ParameterSet& gains);

 private:
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
};

// A cell that is reused for different steps as the list is reset.
class StampRewardStepView : public engine::Component {
 public:
  void Show(const StampRewardStep& step, std::function<void()> onReceive);

 private:
  void Created() override;

  engine::Ref<common::BonusIconView> iconView{this, "iconView"};
  engine::Ref<engine::Text> itemName{this, "itemName"}, stamp{this, "stamp"};
  engine::Ref<engine::SceneObject> receivedRoot{this, "receivedRoot"};
  engine::Ref<engine::Button> buttonToReceive{this, "buttonToReceive"};
  // Empty until the first Show, which must therefore precede any tap; each Show replaces it.
  std::function<void()> receive;
};

// Needs no setup from its opener, since Created loads and subscribes.
class StampRewardDialogView : public ui::InformationDialogView {
 private:
  void Created() override;
  void Refresh();
  engine::Task<> Receive(const pmaster::StampRewardStep* step);

  engine::Ref<engine::Text> totalStamp{this, "totalStamp"}, nextStamp{this, "nextStamp"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  // Carries the master row of a tapped step from the cells to Receive.
  rx::Subject<const pmaster::StampRewardStep*> receipts;
};

}  // namespace character
