#include "features/items/blacksmith/results/failure_views.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "features/items/blacksmith/rules/success_rates.h"

namespace items {

void UpgradeFailureRateView::ShowFailureRate(float bonus, float pityRate) {
  Object().SetActive(pityRate != 0);
  if (pityRate == 0) return;
  const FailureGauge state = RateToPercentFailureRate(bonus, pityRate);
  rateText->SetText(state.IsFull() ? app::Term("Blacksmith/LabelAimingForSuccess")
                                   : app::Term("Blacksmith/UpgradeFailureRateSuccess", state.remaining));
  gauge->SetFillAmount(std::min(bonus / pityRate, 1.f));
}

engine::Task<> LimitEnhanceFailedCountView::Play(const FailureResult& result) {
  failureBonusText->Object().SetActive(!result.message.empty());
  failureBonusText->SetText(result.message);
  upgradeFailureRateView->ShowFailureRate(result.bonus, result.pityRate);
  failedCountText->Object().SetActive(result.failedCount > 0);
  failedCountText->SetText(app::Term("Blacksmith/FailedCount", result.failedCount));
  consumeItems->root->SetActive(!result.consumeItems.empty());
  consumeItems->ForEach(result.consumeItems, [](MaterialView& view, const ConsumeItemData& consumed) {
    view.Show(*consumed.item);
    view.SetCountText("-" + app::ToCommaString(consumed.consumeCount));
  });
  ActivateIfPowerChanged({});
  return Appear(result.caption, false, result.speaker);
}

}  // namespace items
