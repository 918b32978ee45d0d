// Selects a quantity and confirms it with a button.

#pragma once

#include "engine/rx/observable.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
}

namespace ui {

class SliderWithButton;

class QuantitySelectView : public engine::Component {
 public:
  QuantitySelectView();
  ~QuantitySelectView() override;

  void SetLimits(uint32_t min, uint32_t max);
  // 0 selects 1 if that is possible.
  void SetSelectQuantity(uint32_t quantity);
  rx::Observable<uint32_t> ObserveResult() const;  // emits the confirmed quantity

 protected:
  void Created() override;

 private:
  engine::Ref<SliderWithButton> slider{this, "slider"};
  engine::Ref<engine::Button> decisionButton{this, "decisionButton"};
  uint32_t quantity = 0;
};

}  // namespace ui
