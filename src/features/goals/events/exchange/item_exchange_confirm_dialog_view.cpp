#include "features/goals/events/exchange/item_exchange_confirm_dialog_view.h"

#include "ui/dialogs/until_closed.h"
#include "ui/resident_view.h"

namespace goals {

using common::Exchange;

void ItemExchangeConfirmDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(0); });
  subscriptions << okButton->ObserveClick().Subscribe(
      [this](auto) { SendResult(static_cast<uint32_t>(slider->Value())); });
}

void ItemExchangeConfirmDialogView::SetExchange(const Exchange& exchange, uint32_t maxCount) {
  titleText->SetText(exchange.ResultList().front().Name());
  materialIcons->OpenDetailsOnTap();
  resultIcons->OpenDetailsOnTap();
  slider->SetLimit(1, static_cast<float>(maxCount));
  slider->SetValue(1);
  subscriptions << slider->ObserveValue().Subscribe([this, exchange](const ui::SliderValueEvent& value) {
    ShowCount(exchange, static_cast<uint32_t>(value.current));
  });
}

void ItemExchangeConfirmDialogView::ShowCount(const Exchange& exchange, uint32_t count) {
  common::Bonuses cost;
  for (const auto& material : exchange.MaterialList()) {
    if (!material.RequirementBonus()) continue;
    cost.push_back(*material.RequirementBonus());
    cost.back().quantity *= count;
  }
  materialIcons->SetBonuses(cost);
  resultIcons->SetBonuses(exchange.GetRewardList(count));
}

engine::Task<uint32_t> ItemExchangeConfirmDialogView::ChooseCount(Exchange exchange, uint32_t maxCount) {
  using Dialog = ui::ClosableDialog<ItemExchangeConfirmDialogView>;
  const auto show = [exchange, maxCount](ItemExchangeConfirmDialogView& view) { view.SetExchange(exchange, maxCount); };
  co_return co_await ui::AnswerOf(Dialog::Builder(ui::ResidentView<ItemExchangeConfirmDialogView>(), show)
                                      .SetSpawner(ui::NoObjectPooling)
                                      .BuildOnWindow());
}

}  // namespace goals
