#include "features/economy/shop/screen/shop_list_item_view.h"

#include "engine/scene/scene_object.h"
#include "features/economy/shop/rules/guild_buff.h"
#include "features/economy/shop/rules/shop_badges.h"
#include "features/economy/shop/rules/shop_item_texts.h"

namespace economy {

void ShopListItemView::SetShopItem(const ShopItemPtr& value, Look shown, std::function<void(ShopItemPtr)> onTap) {
  item = value;
  look = shown;
  const bool isLarge = look == Look::Large;
  itemImage->Object().SetActive(!isLarge);
  largeImage->Object().SetActive(isLarge);
  (isLarge ? largeImage : itemImage)->SetAssetPath(item->AssetPath());
  effectObj->SetActive(item->IsShowEffect());
  nameText->SetText(item->Name());
  taps = button->ObserveClick().Subscribe([shown = item, onTap = std::move(onTap)](auto) { onTap(shown); });
  Reload();
}

void ShopListItemView::Reload() {
  lockView->SetLock(item->GetLock());
  button->SetInteractable(item->IsUnlocked());
  const bool isBuff = item->ItemType() == proto::ShopItemType::SpecialGuildBuff;
  const std::string label = isBuff ? app::Term("Level", GuildBuff(*item).level).ToString() : LabelText(*item);
  labelText->SetText(label);
  labelText->Object().SetActive(!label.empty());
  const std::string running = RunningBuffText(*item);
  descriptionText->SetText((running.empty() ? "" : running + "\n") + item->Description());
  const std::string terms = PurchaseTerms(*item);
  termsText->SetText(terms);
  termsText->Object().SetActive(!terms.empty() && look != Look::Beside);
  price->Show(*item);
  HasBadge(*item) ? badge->Show(0) : badge->Hide();
}

}  // namespace economy
