#include "features/home/hub/buttons/field_shop_pack_event_button_group_view.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/player_queries.h"
#include "engine/rx/time.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "features/home/hub/rules/hub_promotions.h"
#include "features/home/hub/rules/shop_notices.h"
#include "proto/stored_data.pb.h"
#include "scene/args/economy_args.h"

namespace home {
namespace {

class LockOfContent : public common::ILock {
 public:
  explicit LockOfContent(common::ContentType::Enum type) : type(type) {}
  bool IsUnlocked() const override { return !common::ContentLock::IsLock(type); }
  std::string GetConditionText() const override {
    return IsUnlocked() ? "" : common::ContentLock::GetUnlockConditionText(type).ToString();
  }

 private:
  common::ContentType::Enum type;
};

}  // namespace

void FieldShopPackEventButtonGroupView::Started() {
  constexpr double kCheckSeconds = 5;
  shopPackButton->SetSceneName("shop");
  shopPackButton->SetLock(std::make_shared<LockOfContent>(common::ContentType::Shop));
  eventMissionButton->SetSceneName("event");
  eventMissionButton->SetLock(std::make_shared<LockOfContent>(common::ContentType::Event));

  const auto purchases = app::StoredContext::Instance().ObserveChangedStoredDataDelta<proto::StoredShopItem>().AsUnit();
  const auto changes = purchases.Merge(rx::Interval(kCheckSeconds).AsUnit()).StartWith({});
  subscriptions << changes.Subscribe([this](auto) { Refresh(); });
}

void FieldShopPackEventButtonGroupView::Refresh() {
  const auto now = app::AppDateTime::Now();
  const auto shop = std::make_shared<scene::ShopSceneParameter>();
  shop->viewShopItemId = FindWaitingDailyPack(now);
  shopPackButton->SetSceneArg(shop);
  shopPackButton->SetActiveButton(shop->viewShopItemId != 0);
  eventMissionButton->SetActiveButton(IsEventSceneOpen(now));
}

}  // namespace home
