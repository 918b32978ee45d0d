#include "features/home/hub/buttons/field_balloon_views.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/text.h"
#include "features/home/hub/rules/shop_notices.h"
#include "master/master_util.h"
#include "ui/texts/time_utils.h"

namespace home {

FieldGachaButtonBallonView::FieldGachaButtonBallonView() = default;
FieldGachaButtonBallonView::~FieldGachaButtonBallonView() = default;

void FieldGachaButtonBallonView::Created() {
  const auto line = master::MasterUtil::TryGetConstantValue<std::string>("home_display_label_gacha").value_or("");
  textCatchCopy->SetText(line);
  if (line.empty()) Object().SetActive(false);
}

FieldShopButtonBallonView::FieldShopButtonBallonView() = default;
FieldShopButtonBallonView::~FieldShopButtonBallonView() = default;

void FieldShopButtonBallonView::SetupBallon() {
  const auto sales = GetDateTimeShopSpecialSale();
  countDownTime = sales.empty() ? std::nullopt : std::optional(sales.front());
  textTimeShopSpecialSale->Object().SetActive(countDownTime.has_value());

  const std::string line = countDownTime ? app::Term("Shop/LabelSpecialShopBallon").ToString() : GetShopCatchCopy();
  textCatchCopy->SetText(line);
  if (line.empty()) Object().SetActive(false);
}

void FieldShopButtonBallonView::Update() {
  if (!countDownTime) return;
  const engine::TimeSpan left = *countDownTime - app::AppDateTime::Now();
  if (left <= engine::TimeSpan()) return SetupBallon();
  const auto time = ui::TimeUtils::RemainingTimeToText(static_cast<uint32_t>(left.TotalSeconds()));
  textTimeShopSpecialSale->SetText(app::Term("Shop/SpecialShopUntilEnd", time));
}

}  // namespace home
