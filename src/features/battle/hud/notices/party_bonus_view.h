// The reward bonus for a party of two or more players.

#pragma once

#include "features/battle/hud/hud_widget.h"

namespace battle {

class PartyBonusView : public HudWidget {
 public:
  void ChangeBonus(int count, int percent);

 private:
  engine::Ref<engine::Text> partyCount{this, "partyCount"};
  engine::Ref<engine::Text> boostRate{this, "boostRate"};
  engine::Setting<std::vector<engine::Color>> colors{this, "colors"};  // the first colour is for two players
};

}  // namespace battle
