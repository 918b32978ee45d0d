#include "features/economy/shop/detail/shop_detail_gve_boost_view.h"

#include "app/clock/app_date_time.h"
#include "engine/scene/scene_object.h"
#include "features/economy/shop/purchase/guild_purchases.h"
#include "features/economy/shop/rules/gve_boost.h"
#include "features/economy/shop/rules/shop_remain_time.h"
#include "master/master_util.h"
#include "pmaster/passive_skill.pb.h"

namespace economy {

using app::Term;
using master::MasterUtil;

void ShopDetailGvEBoostView::Describe() {
  const auto& boost = GvEBoost(*Item()).boost;
  ShopDetailBaseView::Describe(assets::AssetPath(std::to_string(boost.resource_id())),
                               MasterUtil::GetText(boost.text_name()), MasterUtil::GetText(boost.text_description()));
}

void ShopDetailGvEBoostView::Show(const ShopItem& shown) {
  const GvEBoost boost(shown);
  const auto left = boost.runsUntil - app::AppDateTime::Now();
  remainText->Object().SetActive(left > engine::TimeSpan());
  remainText->SetText(Term("Shop/UntilEnd", ShopRemainTime{left}.GetFormatTimeString()));
  assultOrderCountText->Object().SetActive(boost.IsAssultOrder());
  assultOrderCountText->SetText(
      Term("Shop/AssultOrdersLeft", boost.RemainingAssaultOrders(), boost.maxAssultOrderCount));
  Price().Object().SetActive(!boost.IsAssultOrder());
}

ProductPurchasePtr ShopDetailGvEBoostView::MakePurchase() const {
  const GvEBoost boost(*Item());
  if (boost.IsAssultOrder() && boost.RemainingAssaultOrders() == 0) return nullptr;
  return std::make_shared<ProductPurchaseGvEBoost>(Item());
}

}  // namespace economy
