// The ranking of an area by points, and what a win earns at each risk.

#pragma once

#include "engine/ui/text.h"
#include "features/battle/results/requests/time_attack_ranking.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"

namespace pmaster {
class RiskDungeon;
}

namespace dungeons {

class DungeonRiskSoloRankingDialog : public ui::InformationDialogView {
 public:
  // The dialog closes when the result is disposed. The ranking's "times" are points here.
  static rx::Disposable Open(const battle::TimeAttackRanking& ranking);

 private:
  engine::Ref<engine::Text> playerRank{this, "playerRank"}, playerPoint{this, "playerPoint"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
};

class DungeonRiskSoloPointLevelDifferenceNode : public engine::Component {
 public:
  void SetData(const pmaster::RiskDungeon* row);

 private:
  engine::Ref<engine::Text> riskText{this, "riskText"}, pointText{this, "pointText"};
};

class DungeonRiskSoloPointLevelDifferenceDialog : public ui::InformationDialogView {
 public:
  static rx::Disposable Open(uint32_t areaId);

 private:
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
};

}  // namespace dungeons
