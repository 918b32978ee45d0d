// Chooses how many, with a slider and buttons beside it.

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
class Slider;
class Text;
}  // namespace engine

namespace ui {

class QuantitySelectView : public engine::Component {
 public:
  QuantitySelectView();
  ~QuantitySelectView() override;

  // With 0 nothing can be chosen but 0.
  void SetMaxQuantity(uint32_t max);
  // 0 stands for 1, if there is one.
  void SetSelectQuantity(uint32_t quantity);
  rx::Observable<uint32_t> ObserveResult() const;  // when it is decided

 protected:
  void Created() override;

 private:
  uint32_t Quantity() const;
  void Add(float change);

  engine::Ref<engine::Button> maxButton, incrementButton, decrementButton;
  engine::Ref<engine::Slider> slider;
  engine::Ref<engine::Text> quantityText;
  engine::Ref<engine::Button> decisionButton;
};

}  // namespace ui
