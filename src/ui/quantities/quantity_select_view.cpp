#include "ui/quantities/quantity_select_view.h"

#include <algorithm>

#include "engine/ui/button.h"
#include "engine/values/rounding.h"
#include "ui/controls/slider_with_button.h"

namespace ui {

QuantitySelectView::QuantitySelectView() = default;
QuantitySelectView::~QuantitySelectView() = default;

void QuantitySelectView::Created() {
  subscriptions << slider->ObserveValue().Subscribe(
      [this](const SliderValueEvent& value) { quantity = engine::TruncateTo<uint32_t>(value.current); });
}

rx::Observable<uint32_t> QuantitySelectView::ObserveResult() const {
  return decisionButton->ObserveClick().Select([this](auto) { return quantity; });
}

void QuantitySelectView::SetLimits(uint32_t min, uint32_t max) {
  slider->SetLimit(static_cast<float>(min), static_cast<float>(max));
}

void QuantitySelectView::SetSelectQuantity(uint32_t next) {
  slider->SetValue(static_cast<float>(std::max(next, 1u)));  // the slider limits the value
}

}  // namespace ui
