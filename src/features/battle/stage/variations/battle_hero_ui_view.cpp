/*
 * Writes the amounts of the hero panel and colours each one by whether it is enough.
 */
#include "features/battle/stage/variations/battle_hero_ui_view.h"

#include "engine/text/format.h"
#include "engine/ui/theme.h"

namespace battle {
namespace {

void ShowAmount(engine::Text& text, std::string amount, bool isEnough) {
  text.SetText(std::move(amount));
  text.SetColor(engine::ThemeColor(isEnough ? "text" : "bad"));
}

}  // namespace

void BattleHeroUIView::SetCount(int value) { ShowAmount(*count, engine::Format("{0}", value), value > 0); }

void BattleHeroUIView::SetChargeCount(int remain, uint32_t limit) {
  // With nothing remaining of a limit of 3, the label reads "0/3" in the "bad" colour.
  ShowAmount(*chargeRemain, engine::Format("{0}/{1}", remain, limit), remain > 0);
}

void BattleHeroUIView::SetPrice(uint32_t value, bool payable) {
  // A price of 0 hides the price, while the unpaid label depends on payable alone.
  priceRoot->SetActive(value != 0);
  unpaidLabel->SetActive(!payable);
  ShowAmount(*price, engine::Format("{0}", value), payable);
}

}  // namespace battle
