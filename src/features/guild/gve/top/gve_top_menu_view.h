// The contest's menu: rewards, rankings, exchange, battle log and boosts.

#pragma once

#include "engine/ui/button.h"

namespace guild {

class GvETopMenuView : public engine::Component {
 private:
  void Created() override;

  engine::Ref<engine::Button> buttonReward{this, "buttonReward"}, buttonRanking{this, "buttonRanking"},
      buttonExchange{this, "buttonExchange"}, buttonBattleLog{this, "buttonBattleLog"},
      buttonGuildBoost{this, "buttonGuildBoost"};
  rx::SerialDisposable dialog;
};

}  // namespace guild
