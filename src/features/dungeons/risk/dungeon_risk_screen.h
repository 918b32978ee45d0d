// The risk dungeons: every win raises an area's risk, and with it the power of its monsters and the rewards. An item
// lowers it again.

#pragma once

#include "features/dungeons/menu/shortcut_button_views.h"
#include "features/dungeons/modes/mode_screen.h"
#include "features/dungeons/risk/dungeon_risk_views.h"

namespace dungeons {

class DungeonRiskScreen : public ModeScreen {
 protected:
  using ModeScreen::ModeScreen;
  void Created() override;
  void ShowArea(const AreaPtr& area) override;

  rx::SerialDisposable dialog;

 private:
  void FollowRisk();
  void ShowReduceItem();
  engine::Task<> UseRiskReduceItem();

  engine::Ref<DungeonRiskView> riskView{this, "riskView"};
  engine::Ref<engine::Button> useRiskReduceItemButton{this, "useRiskReduceItemButton"};
  engine::Ref<engine::Text> riskReduceItemQuantityText{this, "riskReduceItemQuantityText"};
  engine::Ref<ProgressQuestExchangeButtonView> exchangeButton{this, "exchangeButton"};

  engine::Checked<const items::MasterItem> reduceItem;
  rx::SerialDisposable exchange;
};

// "dungeon_risk_dungeon": the risk dungeon that parties can enter, too.
class DungeonRiskDungeonRootBehaviour : public DungeonRiskScreen {
 public:
  DungeonRiskDungeonRootBehaviour();

 private:
  void Created() override;

  engine::Ref<engine::Button> rewardListButton{this, "rewardListButton"};
};

}  // namespace dungeons
