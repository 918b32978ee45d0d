// The rewards for progress in the whole character book.

#pragma once

#include "engine/rx/subject.h"
#include "features/home/housing/book/roriz_reward_row_view.h"
#include "features/home/housing/rules/complete_rewards.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"

namespace home {

engine::Task<> OpenCompleteRewards();

class RorizCompleteRewardDialogView : public ui::InformationDialogView {
 public:
  void Setup();

 private:
  void Refresh();

  // The power of the repository's parameters alone, not the player's total that ReceiveMilestone
  // announces.
  engine::Ref<engine::Text> textCP{this, "textCP"};
  engine::Ref<engine::Button> buttonCpDialog{this, "buttonCpDialog"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  // Empty until Setup, which must therefore run before Refresh.
  std::optional<ui::ScrollListController<RorizRewardRowView, RorizCompleteRewardRepository::RewardData>> rows;
  // Carries the milestone of a tapped row to ReceiveMilestone, without owning it.
  rx::Subject<const pmaster::RorizVisitorCountReward*> tapped;
};

}  // namespace home
