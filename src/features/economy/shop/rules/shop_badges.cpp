#include "features/economy/shop/rules/shop_badges.h"

#include <algorithm>

#include "app/save_data/save_data.h"
#include "app/stored_data/player_queries.h"
#include "features/economy/shop/rules/daily_pack.h"
#include "features/economy/shop/rules/limited_pack.h"
#include "features/guild/members/rules/guild_rights.h"
#include "master/look_up.h"
#include "master/queries/shops.h"
#include "proto/user_data.pb.h"
#include "schema/enumeration.h"

namespace economy {
namespace {

// The save data reports changes of the installation's keys only, and these keys are the player's.
struct TabChecks : app::Singleton<TabChecks> {
  rx::Subject<rx::Unit> changed;
};

// Whether a running pack has a reward to collect.
bool CanAnyReceive(const ShopItem& item) {
  if (!item.IsPurchasing()) return false;
  if (item.ItemType() == proto::ShopItemType::SpecialDailyPack) return CanCollectDailyPack(item);
  return IsLimitedPack(item) && std::ranges::count(LimitedPackConditions(item), ShopLimitedPackReceiveState::CanReceive,
                                                   &ShopLimitedPackCondition::receiveState) > 0;
}

// The leader's tab has a badge only for the leader, and boosts for the guild contest never have one.
bool IsShowShopBadge(const app::StoredContext& stored, const pmaster::Shop& shop) {
  using Category = proto::ShopSubCategory;
  if (shop.sub_category() != Category::Master) return shop.sub_category() != Category::Gve;
  const auto role = schema::Known<net::GuildMemberType>(stored.Get<proto::GuildInfo>()->guild_member_role());
  return guild::HasRight(role, guild::GuildRight::BuyLeadersGoods);
}

bool HasAnyBadge(proto::ShopType::Enum type) {
  const auto userData = std::make_shared<ShopUserData>();
  const auto rows = master::Where(master::ShopMaster::FindAllByType(type),
                                  [&](const auto& shop) { return IsShowShopBadge(userData->Stored(), shop); });
  const Shop shop(rows, userData);
  return std::ranges::any_of(shop.ShopLists(), [](const ShopList& tab) { return HasBadge(tab); });
}

rx::Observable<bool> ObserveAnyBadge(proto::ShopType::Enum type, const rx::Observable<engine::DateTime>& clock) {
  const auto minutes = clock.Select([](engine::DateTime now) { return now.Minute(); }).DistinctUntilChanged();
  const auto purchases = app::StoredContext::Instance().ObserveStoredData<proto::StoredShopItem>();
  return minutes.AsUnit()
      .Merge(purchases.AsUnit())
      .Merge(ShopCheckDateTimes::ObserveChanged())
      .Select([type](auto) { return HasAnyBadge(type); })
      .DistinctUntilChanged();
}

}  // namespace

engine::DateTime ShopCheckDateTimes::Get(uint32_t shopId) {
  return app::SaveData::Instance().GetData(app::SaveDataKey::ShopTabCheckDateTime + shopId, engine::DateTime());
}

void ShopCheckDateTimes::Set(uint32_t shopId, engine::DateTime checkedAt) {
  app::SaveData::Instance().SetData(app::SaveDataKey::ShopTabCheckDateTime + shopId, checkedAt);
  TabChecks::Instance().changed.OnNext({});
}

rx::Observable<rx::Unit> ShopCheckDateTimes::ObserveChanged() { return TabChecks::Instance().changed; }

bool HasBadge(const ShopItem& item) {
  if (!item.IsUnlocked()) return false;
  if (item.Master().guild_reward_group_id() != 0 && !app::IsInGuild(item.UserData()->Stored())) return false;
  return item.CurrentPurchaseState() == ShopItemPurchaseState::Free || CanAnyReceive(item);
}

bool HasBadge(const ShopList& tab) {
  return tab.HasItemNewerThan(ShopCheckDateTimes::Get(tab.ShopId())) ||
         std::ranges::any_of(tab.items, [](const ShopItemPtr& item) { return HasBadge(*item); });
}

rx::Observable<bool> ShopUtil::ShopBadgeObservable(const rx::Observable<engine::DateTime>& clock) {
  return ObserveAnyBadge(proto::ShopType::NormalShop, clock);
}

rx::Observable<bool> ShopUtil::GuildShopBadgeObservable(const rx::Observable<engine::DateTime>& clock) {
  return ObserveAnyBadge(proto::ShopType::GuildShop, clock);
}

}  // namespace economy
