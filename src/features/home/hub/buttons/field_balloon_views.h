// The speech balloons over the hub's summon and shop buttons. Each is hidden while it has nothing to say.

#pragma once

#include "engine/scene/component.h"
#include "engine/values/date_time.h"

namespace engine {
class Text;
}

namespace home {

class FieldGachaButtonBallonView : public engine::Component {
 public:
  FieldGachaButtonBallonView();
  ~FieldGachaButtonBallonView() override;

 private:
  void Created() override;

  engine::Ref<engine::Text> textCatchCopy{this, "textCatchCopy"};
};

// Counts down the player's special sales, one after the other; without any it shows the shop's line.
class FieldShopButtonBallonView : public engine::Component {
 public:
  FieldShopButtonBallonView();
  ~FieldShopButtonBallonView() override;

 private:
  void Created() override { SetupBallon(); }
  void Update() override;
  void SetupBallon();

  engine::Ref<engine::Text> textCatchCopy{this, "textCatchCopy"};
  engine::Ref<engine::Text> textTimeShopSpecialSale{this, "textTimeShopSpecialSale"};
  std::optional<engine::DateTime> countDownTime;
};

}  // namespace home
