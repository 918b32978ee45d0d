// Replays how animas rose after tokens were put into them, four at a time, and ends with the player's new power.

#pragma once

#include "features/character/animas/screen/anima_view.h"
#include "features/items/blacksmith/results/blacksmith_result_view.h"

namespace character {

struct AnimaTokenPuttingEvent {
  const Anima* anima;
  uint32_t previous, current;  // tokens in it
};

class SingleAnimaLevelUpView : public engine::Component {
 public:
  engine::Task<> Play(AnimaTokenPuttingEvent event);

 private:
  engine::Ref<MonsterView> monsterView{this, "monsterView"};
  engine::Ref<AnimaLevelStatusView> levelStatusView{this, "levelStatusView"};
  engine::Ref<engine::Text> levelDifference{this, "levelDifference"};
  engine::Ref<engine::SceneObject> levelUpEffect{this, "levelUpEffect"}, maxLevelGlow{this, "maxLevelGlow"};
};

class AnimasLevelUpDialog : public items::BlacksmithResultView {
 public:
  // Done when the player has closed the last page. Each can be closed while its animas still rise.
  engine::Task<> Play(std::vector<AnimaTokenPuttingEvent> events, items::PowerChange power);

 private:
  // Shows the power at the end.
  engine::Task<> Rise(std::vector<AnimaTokenPuttingEvent> page, items::PowerChange power);

  engine::RefList<SingleAnimaLevelUpView> elements{this, "elements", 4};
};

}  // namespace character
