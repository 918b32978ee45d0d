// Shows tips as pictures, which the player can page through while the game loads.

#pragma once

#include "engine/scene/component.h"

namespace ui {
class UICarousel;
}

namespace home {

class TipsView : public engine::Component {
 public:
  TipsView();
  ~TipsView() override;

  // Shows the pictures from the master data. Each of them fades in once it has loaded.
  void Setup();

 private:
  engine::Ref<ui::UICarousel> uiCarousel{this, "uiCarousel"};
};

}  // namespace home
