/*
 * Fills a banner of the gacha list from a GachaModel. The remaining time is worked out once per
 * SetGacha call, so it doesn't count down by itself.
 */
#include "features/economy/gacha/top/gacha_banner_view.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"
#include "features/economy/gacha/rules/gacha_texts.h"

namespace economy {

void GachaBannerView::SetGacha(const GachaModel& gacha, std::function<void()> onClick) {
  const pmaster::Gacha& row = gacha.Master();
  banner->SetAssetPath(assets::AssetPath(std::to_string(row.tab_resource_id())));
  title->SetText(master::GetTitle(row));
  badge->SetActive(gacha.CanDrawFree() || gacha.GetAdvertisement().IsShowBadge());
  // Assigning to the serial disposable ends the previous subscription, so a banner that is filled
  // again calls only its latest handler.
  clicks = button->ObserveClick().Subscribe([onClick = std::move(onClick)](auto) { onClick(); });

  const auto left = RemainingTimeOf(app::AppDateTime::ParseDateTime(row.end_date()) - app::AppDateTime::Now());
  remainingTimeText->Object().SetActive(left.has_value());
  if (!left) return;
  remainingTimeText->SetText(left->text);
  remainingTimeText->SetColor(engine::ThemeColor(left->isUrgent ? "accent" : "white"));
}

}  // namespace economy
