// Shows the player's relief points and their rewards. Rewards that are due are received when it opens.

#pragma once

#include "engine/ui/button.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/social/lobby/rules/relief_rewards.h"
#include "ui/buttons/badge_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"

namespace social {

class ReliefPointRewardNode : public engine::Component {
 public:
  void Set(const ReliefReward& reward, bool isNext);

 private:
  engine::Ref<common::BonusIconView> iconView{this, "iconView"};
  engine::Ref<engine::Text> bonusName{this, "bonusName"}, point{this, "point"};
  engine::Ref<engine::SceneObject> nextReward{this, "nextReward"}, received{this, "received"};
};

class ReliefPointDialogView : public ui::InformationDialogView {
 public:
  // Done when the player has closed the dialog.
  static engine::Task<> Open();

 private:
  void Show();

  engine::Ref<engine::Text> possessionPoint{this, "possessionPoint"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  std::optional<ui::ScrollListController<ReliefPointRewardNode, ReliefReward>> rewards;
};

// Opens the dialog. Its badge shows that a reward is available.
class ReliefPointButton : public engine::Button {
 private:
  void Created() override;

  engine::Ref<ui::BadgeView> badge{this, "badge"};
};

}  // namespace social
