// Shows a percentage with a gauge.

#pragma once

#include "engine/ui/slider.h"
#include "engine/ui/text.h"

namespace ui {

class ProgressView : public engine::Component {
 public:
  void SetProgress(float share);  // 0 to 1

 private:
  engine::Ref<engine::Text> percentageText{this, "percentageText"};
  engine::Ref<engine::Slider> progressSlider{this, "progressSlider"};
};

}  // namespace ui
