/*
 * Runs the dialog in which the player sets how many times to exchange. Setup fills the fixed parts
 * and the slider's range, and the subscription to the slider rewrites the quantities as it moves.
 * The chosen count isn't stored: it is read from the slider when the button is clicked.
 */
#include "features/items/inventory/actions/fragment_exchange_count_decide_dialog_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "assets/resource_context.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"

namespace items {

// Anything but dodo counts as red orbs. Call it only for an exchange that has a cost.
app::Currency CurrencyOfCost(const common::Bonus& cost) {
  return cost.type == common::BonusType::Dodo ? app::Currency::Dodo : app::Currency::RedOrb;
}

void FragmentExchangeCountDecideDialogView::Setup(const FragmentExchange& exchange, uint32_t maxCount) {
  const auto showIcon = [](common::BonusIconView& icon, const common::Bonus& bonus) {
    icon.ShowQuantity(false);
    icon.SetBonus(bonus);
    icon.OpenDetailsOnTap();
  };
  showIcon(*materialBonusIconView, exchange.materials.front());
  showIcon(*resultIconView, exchange.results.front());
  requireQuantityText->SetText(app::Term("CharacterTop/ExchangeRate", exchange.materials.front().quantity));

  costRoot->SetActive(exchange.cost.has_value());
  if (exchange.cost)
    currencyImage->SetSprite(assets::ResourceContext::Instance().CurrencyIcon(CurrencyOfCost(*exchange.cost)));
  currencyQuantityText->SetColor(engine::ThemeColor(maxCount != 0 ? "text" : "bad"));
  execButton->SetInteractable(maxCount != 0);

  // The slider never goes below 1. A maximum of 7 gives the range 1 to 7, starting at 7; a maximum
  // of 0 gives 1 to 1 with the button disabled, so the dialog still shows what one exchange takes.
  const auto top = static_cast<float>(std::max(maxCount, 1u));
  slider->SetLimit(1, top);
  slider->SetValue(top);
  subscriptions << slider->ObserveValue().Subscribe([this, exchange](const ui::SliderValueEvent& value) {
    // The slider works in floats, so the value is cut to a whole number, and 64 bits give the
    // products room. At a count of 3, a rate of 10 fragments for 2 pieces shows 30 and 6.
    const auto count = static_cast<int64_t>(value.current);
    useQuantityText->SetText(app::ToCommaString(count * exchange.materials.front().quantity));
    resultQuantityText->SetText(app::ToCommaString(count * exchange.results.front().quantity));
    if (exchange.cost) currencyQuantityText->SetText(app::ToCommaString(count * exchange.cost->quantity));
  });
}

rx::Observable<uint32_t> FragmentExchangeCountDecideDialogView::ObserveClickedExecButton() const {
  return execButton->ObserveClick().Select([this](auto) { return static_cast<uint32_t>(slider->Value()); });
}

}  // namespace items
