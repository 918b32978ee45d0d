#include "features/goals/events/exchange/item_exchange_list_node_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"
#include "features/home/housing/placement/roriz_quantity_view.h"
#include "pmaster/item.pb.h"
#include "ui/styles/color_palette.h"

namespace goals {

using app::Term;
using app::ToSymbolNumber;
using common::Exchange;

void ItemExchangeMaterialIconView::SetExchangeMaterial(const common::ExchangeMaterial& material) {
  using Palette = ui::TextColorPalette;
  if (material.RequirementBonus()) {
    iconView->SetBonus(*material.RequirementBonus());
    iconView->ShowCount(false);
    iconView->OpenDetailsOnTap();
  }
  possessionQuantityText->SetText(ToSymbolNumber(material.OwnQuantity()));
  possessionQuantityText->SetColor(
      Palette::ToColor(material.IsSatisfied() ? Palette::ColorName::PlusValue : Palette::ColorName::MinusValue));
  requirementQuantityText->SetText(Term("Event/OfRequired", ToSymbolNumber(material.RequirementQuantity())));
}

void ItemExchangeListNodeView::SetExchange(const Exchange& exchange) {
  materialIcons->ForEach(exchange.MaterialList(),
                         [](auto& icon, const auto& material) { icon.SetExchangeMaterial(material); });
  pickupObject->SetActive(exchange.IsPickupItem());
  if (exchange.ResultList().empty()) return exchangeButton->Object().SetActive(false);

  const common::Bonus& result = exchange.ResultList().front();
  resultIconView->SetBonus(result);
  resultIconView->OpenDetailsOnTap();
  resultItemName->SetText(result.Name());
  resultItemPossessionCount->SetText(Term("Event/Owned", ToSymbolNumber(exchange.PossessionCount())));
  exchangeButton->SetInteractable(exchange.IsExchangeable());
  ShowStock(exchange);
  ShowHousingKind(exchange);
}

void ItemExchangeListNodeView::ShowStock(const Exchange& exchange) {
  const bool isOwned = exchange.IsPossessionCountConsideration() && !exchange.IsNonPossession();
  const bool isSoldOut = exchange.HasReachedLimit();
  exchangeButton->Object().SetActive(!isSoldOut);
  reachedExchangeCountLimitObject->SetActive(isSoldOut);
  stockText->Object().SetActive(!isSoldOut);
  if (isOwned)
    stockText->SetText(Term("Event/ExchangeItemPossessed"));
  else if (exchange.IsUnlimitedExchange())
    stockText->SetText(Term("Event/ExchangeStockUnlimited"));
  else
    stockText->SetText(Term("Event/ExchangeStock", ToSymbolNumber(exchange.RemainingCount())));
}

void ItemExchangeListNodeView::ShowHousingKind(const Exchange& exchange) {
  const auto item = exchange.TargetItemMaster();
  if (item) return home::ShowHousingKind(*rorizItemPositionIcon, *item);
  rorizItemPositionIcon->Object().SetActive(false);
}

}  // namespace goals
