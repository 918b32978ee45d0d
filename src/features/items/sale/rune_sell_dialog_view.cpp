#include "features/items/sale/rune_sell_dialog_view.h"

#include "app/text/number_text.h"
#include "features/items/inventory/rules/stacked_rune.h"
#include "pmaster/rune.pb.h"
#include "puser/equipment.pb.h"

namespace items {

void RuneSellDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(0); });
  subscriptions << decideButton->ObserveClick().Subscribe(
      [this](auto) { SendResult(static_cast<uint32_t>(slider->Value())); });
}

void RuneSellDialogView::Setup(const StackedRune& stack) {
  runeIconView->SetStackedIconData(common::StackedRuneIconData::From(stack));
  runeDetailsView->Setup(stack.Master(), stack.GetRune()->User().level());
  slider->SetLimit(1, static_cast<float>(stack.Quantity()));
  slider->SetValue(1);
  sliding = slider->ObserveValue().Subscribe([this, unitPrice = stack.Master().sell_price()](const auto& value) {
    priceText->SetText(app::ToCommaString(static_cast<int64_t>(value.current) * unitPrice));
  });
}

}  // namespace items
