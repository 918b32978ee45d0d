// The rewards for the first places of the contest's rankings.

#pragma once

#include "features/common/rewards/bonus_icon_list_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"
#include "ui/tabs/tab_button_group.h"

namespace pmaster {
class RankingReward;
}

namespace guild {

class GvETopRankingRewardNodeView : public engine::Component {
 public:
  void SetRewardNode(const pmaster::RankingReward* row);

 private:
  engine::Ref<engine::Text> conditionText{this, "conditionText"};
  engine::Ref<common::BonusIconListView> bonusListView{this, "bonusListView"};
};

class GvETopRankingRewardDialogView : public ui::InformationDialogView {
 public:
  // Disposing the result closes the dialog.
  static rx::Disposable Open(uint32_t gveId);

 private:
  void ShowRewards(uint32_t gveId, uint32_t rankingId);

  engine::Ref<ui::TabButtonGroup> upperTabButtonGroup{this, "upperTabButtonGroup"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
};

}  // namespace guild
