// Pictures with hints, to be looked through while the game loads.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"

namespace ui {
class UICarousel;
}

namespace home {

class TipsView : public engine::Component {
 public:
  TipsView();
  ~TipsView() override;

  // Loads the pictures that the master data names. Done when they can be seen.
  engine::Task<> SetupAsync();

 private:
  engine::Ref<ui::UICarousel> uiCarousel{this, "uiCarousel"};
};

}  // namespace home
