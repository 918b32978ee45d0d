// A row of dots that marks the current page.

#pragma once

#include "engine/ui/toggle.h"

namespace ui {

class IndicatorGroup : public engine::Component {
 public:
  void SetMax(uint32_t max);        // shows so many dots
  void SetIndicator(size_t index);  // ArgumentOutOfRange

 private:
  engine::Ref<engine::ToggleGroup> group{this, "group"};
  engine::Template<engine::Toggle> toggle{this, "toggle"};
  std::vector<engine::Weak<engine::Toggle>> toggles;
};

}  // namespace ui
