#include "features/economy/shop/detail/shop_detail_boost_pack_view.h"

#include "engine/scene/scene_object.h"
#include "features/economy/shop/rules/boost_pack.h"
#include "features/economy/shop/rules/pack_term.h"
#include "master/master_util.h"
#include "pmaster/passive_skill.pb.h"

namespace economy {

void ShopDetailBoostPackView::Show(const ShopItem& shown) {
  const auto pack = shown.Bought();
  const bool isRunning = shown.IsPurchasing();
  const int days = isRunning ? RemainingPackDays(*pack) : 0;
  ShowPurchaseButton(days < kMostPackDays);
  beforePurchase->SetActive(!isRunning);
  afterPurchase->SetActive(isRunning);
  if (isRunning) {
    endText->SetText(app::Term("Shop/DailyPackRemainDate", PackEndText(*pack)));
  }
  if (std::exchange(isFilled, true)) return;
  purchaseBonuses->SetBonuses(shown.PackBonus());
  purchaseBonuses->OpenDetailsOnTap();
  effects->ForEach(BoostsOf(shown.Master()), [](engine::Text& line, const pmaster::Boost* boost) {
    line.SetText(master::MasterUtil::GetText(boost->text_description()));
  });
}

}  // namespace economy
