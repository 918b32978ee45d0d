// The speech balloons above the hub's summon and shop buttons. Balloons without a text are hidden.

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

// Counts down to the end of the player's special sale; without one it shows the shop's catchphrase.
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
