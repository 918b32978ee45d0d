#include "features/economy/shop/shop_list_item_price_view.h"

#include "app/text/number_text.h"
#include "assets/resource_context.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"
#include "features/economy/shop/rules/guild_buff.h"
#include "pmaster/item.pb.h"

namespace economy {

using app::Term;

void ShopListItemPriceView::Show(const ShopItem& item) {
  switch (item.CurrentPurchaseState()) {
    case ShopItemPurchaseState::InStock:
    case ShopItemPurchaseState::NoPermission:
      return item.ItemType() == proto::ShopItemType::GuildBuffAll ? ShowIdleBuffs(item) : ShowPrice(item.Payment());
    case ShopItemPurchaseState::Free:
      return ShowText(Term("Shop/FreePurchase"));
    case ShopItemPurchaseState::Lack:
      return ShowText(Term("Shop/MaxPurchased"), "muted");
    case ShopItemPurchaseState::InPurchasing:
      return ShowText(Term("Shop/Purchasing"));
    case ShopItemPurchaseState::Expired:
      return ShowText(Term("Shop/Expired"), "muted");
  }
}

void ShopListItemPriceView::ShowPrice(const ShopPayment& payment, uint64_t amount) {
  if (amount == 0) return ShowText(Term("Shop/FreePurchase"));
  ShowText(app::ToCommaString(static_cast<int64_t>(amount)));
  const auto item = payment.ViewItem();
  itemIcon->Object().SetActive(static_cast<bool>(item));
  currencyIcon->Object().SetActive(!item);
  if (!item)
    return currencyIcon->SetSprite(assets::ResourceContext::Instance().CurrencyIcon(payment.ViewCurrencyType()));
  const auto icon = static_cast<uint32_t>(item->resource_id());
  if (std::exchange(shownItemIcon, icon) != icon) itemIcon->SetAssetPath(assets::AssetPath(std::to_string(icon)));
}

void ShopListItemPriceView::ShowIdleBuffs(const ShopItem& allBuffs) {
  const uint32_t price = IdleBuffsPrice(allBuffs);
  price == 0 ? ShowText(Term("Shop/Purchasing")) : ShowPrice(allBuffs.Payment(), price);
}

void ShopListItemPriceView::ShowText(const std::string& value, const char* color) {
  currencyIcon->Object().SetActive(false);
  itemIcon->Object().SetActive(false);
  text->SetText(value);
  text->SetColor(engine::ThemeColor(color));
}

}  // namespace economy
