// The rewards for the ranks of a ranking.

#pragma once

#include "engine/ui/text.h"
#include "features/battle/results/requests/time_attack_ranking.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"

namespace battle {

// The rewards of arena and guild rankings also use this row.
class TimeAttackRankingRewardNodeView : public engine::Component {
 public:
  void Set(const TimeAttackRankingReward& reward);

 private:
  engine::Ref<engine::Text> rank{this, "rank"};
  engine::Ref<common::BonusIconListView> bonusListView{this, "bonusListView"};
};

class TimeAttackRankingRewardDialog : public ui::InformationDialogView {
 public:
  // Disposing the result closes the dialog.
  static rx::Disposable Open(const std::vector<TimeAttackRankingReward>& rewards);

 private:
  void Setup(const std::vector<TimeAttackRankingReward>& rewards);

  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
};

}  // namespace battle
