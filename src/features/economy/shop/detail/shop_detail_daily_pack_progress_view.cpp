#include "features/economy/shop/detail/shop_detail_daily_pack_progress_view.h"

#include <numeric>

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"

namespace economy {

void ShopDetailDailyPackProgressArrowView::Show(uint32_t number, bool isLit, bool isReached) {
  lit->SetActive(isLit);
  reached->SetActive(isReached);
  numberText->SetText(std::to_string(number));
}

void ShopDetailDailyPackProgressView::Show(const ShopDetailDailyPack& pack, bool isResult) {
  const bool isFull = isResult && pack.receivedCount == 0;
  std::vector<uint32_t> numbers(pack.addRewardPerCount);
  std::iota(numbers.begin(), numbers.end(), 1u);
  steps->ForEach(numbers, [&](ShopDetailDailyPackProgressArrowView& step, uint32_t number) {
    step.Show(number, isFull || number <= pack.receivedCount, isResult && number == pack.receivedCount);
  });
  fullEffect->SetActive(isFull);
  addBonusIcon->SetBonus(pack.addBonus);
  addBonusIcon->OpenDetailsOnTap();
  addRewardText->SetText(
      app::Term("Shop/DailyPackAddRewardInfo", pack.addRewardPerCount, pack.addBonus.Name(), pack.addBonus.quantity));
}

}  // namespace economy
