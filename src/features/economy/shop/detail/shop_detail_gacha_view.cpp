#include "features/economy/shop/detail/shop_detail_gacha_view.h"

#include "engine/scene/scene_object.h"

namespace economy {

void ShopDetailGachaView::Show(const ShopItem& shown) {
  const auto gacha = shown.Gacha();
  const auto* const step = gacha->CurrentGachaConfig();
  const uint32_t number = step ? step->seq_id() : 0;
  if (std::exchange(shownStep, number) == number) return;

  const std::string count = gacha->CountText();
  gachaIconCountText->SetText(count.empty() ? "" : app::Term("Shop/DrawCount", count).ToString());
  const auto bonus = gacha->ReceiveBonus();
  bonusNameText->SetText(bonus ? bonus->bonusName : "");
  bonusNameText->Object().SetActive(bonus.has_value());
  bonusListView->Object().SetActive(bonus.has_value());
  if (!bonus) return;
  bonusListView->SetReceiveBonus(*bonus);
  bonusListView->OpenDetailsOnTap();
}

}  // namespace economy
