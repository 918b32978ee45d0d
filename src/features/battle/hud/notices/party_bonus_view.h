// The badge with the reward bonus of a party of two or more.

#pragma once

#include "features/battle/hud/hud_widget.h"

namespace battle {

class PartyBonusView : public HudWidget {
 public:
  void ChangeBonus(int count, int percent);

 private:
  engine::Ref<engine::Text> partyCount{this, "partyCount"};
  engine::Ref<engine::Text> boostRate{this, "boostRate"};
  engine::Setting<std::vector<engine::Color>> colors{this, "colors"};  // the first is for a party of two
};

}  // namespace battle
