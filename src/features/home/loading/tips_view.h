// Pictures with hints, to be looked through while the game loads.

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

  // Shows the pictures that the master data names. Each fades in when it has come.
  void Setup();

 private:
  engine::Ref<ui::UICarousel> uiCarousel{this, "uiCarousel"};
};

}  // namespace home
