#include "ui/quantities/quantity_select_view.h"

#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "engine/values/rounding.h"

namespace ui {

QuantitySelectView::QuantitySelectView()
    : maxButton(this, "maxButton"),
      incrementButton(this, "incrementButton"),
      decrementButton(this, "decrementButton"),
      slider(this, "slider", engine::LaidOut{R"({ "wholeNumbers": true })"}),
      quantityText(this, "quantityText"),
      decisionButton(this, "decisionButton") {}
QuantitySelectView::~QuantitySelectView() = default;

uint32_t QuantitySelectView::Quantity() const { return engine::TruncateTo<uint32_t>(slider->Value()); }

void QuantitySelectView::Add(float change) { slider->SetValue(slider->Value() + change); }

void QuantitySelectView::Created() {
  subscriptions << maxButton->ObserveClick().Subscribe([this](auto) { slider->SetValue(slider->Max()); })
                << incrementButton->ObserveClick().Subscribe([this](auto) { Add(1); })
                << decrementButton->ObserveClick().Subscribe([this](auto) { Add(-1); })
                << slider->ObserveValue().Subscribe(
                       [this](float) { quantityText->SetText(engine::Format("{0:#,0}", Quantity())); });
}

rx::Observable<uint32_t> QuantitySelectView::ObserveResult() const {
  return decisionButton->ObserveClick().Select([this](auto) { return Quantity(); });
}

void QuantitySelectView::SetMaxQuantity(uint32_t max) {
  const bool isAny = max > 0;
  slider->SetEnabled(isAny);
  slider->SetMin(0);
  slider->SetMax(isAny ? static_cast<float>(max) : 1);
  if (!isAny) slider->SetValue(0);
  slider->SetInteractable(isAny);
  for (const auto* const button : {&incrementButton, &decrementButton, &maxButton}) (*button)->SetInteractable(isAny);
}

void QuantitySelectView::SetSelectQuantity(uint32_t quantity) {
  constexpr float kDefaultStartQuantity = 1;
  if (quantity > 0) return slider->SetValue(static_cast<float>(quantity));
  slider->SetValue(slider->IsInteractable() ? kDefaultStartQuantity : 0);
}

}  // namespace ui
