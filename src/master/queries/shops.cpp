/*
 * Selects shops, pickups and items, and works out how long an item is sold to a given player. Two
 * limits apply: the item's own sale period and, if beginner_limit_hour is set, a number of hours
 * from the opening of the player's beginner shop. CloseTime combines them, IsOnSale tests the
 * current time against the result, and the item lists filter with IsOnSale. An empty opening
 * switches the beginner limit off.
 */
#include "master/queries/shops.h"

#include "app/stored_data/contents_queries.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "pmaster/shop.pb.h"
#include "proto/enum_reward.pb.h"
#include "puser/player.pb.h"

namespace master {

using namespace pmaster;
using app::AppDateTime;
using engine::DateTime;
using Currency = proto::PaymentType;

namespace {

// Holds the items that have a beginner limit, chosen from the tables alone. Period, opening and
// purchases depend on the time and the player, so they must be tested at each use.
struct BeginnerItems {
  explicit BeginnerItems(const MasterData& data)
      : items(Where(data.Get<ShopItem>(), [](const auto& item) { return item.beginner_limit_hour() != 0; })) {}
  List<ShopItem> items;
};

}  // namespace

RowPtr<Shop> ShopMaster::FindByShopId(uint32_t shopId) { return FirstWith<&Shop::id>(shopId); }
Rows<Shop> ShopMaster::FindAllByType(int32_t type) { return AllWith<&Shop::type>(type); }
Rows<Shop> ShopMaster::FindAllBySubCategory(proto::ShopSubCategory_Enum subCategory) {
  return AllWith<&Shop::sub_category>(subCategory);
}
RowPtr<Shop> ShopMaster::FindBySubCategory(proto::ShopSubCategory_Enum subCategory) {
  return FirstWith<&Shop::sub_category>(subCategory);
}
List<ShopPickup> ShopMaster::FindPickups() {
  auto pickups = InPeriod(MasterRepository::Get<ShopPickup>());
  // Sorts the filtered list and leaves the table as it is. Pickups of equal priority keep their
  // order.
  std::ranges::stable_sort(pickups, std::greater(), &ShopPickup::priority);
  return pickups;
}

RowPtr<ShopItem> ShopItemMaster::FindInPeriodByShopItemId(uint32_t shopItemId) {
  const auto item = Find<pmaster::ShopItem>(shopItemId);
  return item && IsInPeriod(*item) ? item : nullptr;
}
List<ShopItem> ShopItemMaster::FindAllInPeriodByShopId(uint32_t shopId, BeginnerShopOpening opening) {
  return Where(MasterCache::GetShopItemByShopId(shopId),
               [opening](const auto& item) { return IsOnSale(item, opening); });
}
List<ShopItem> ShopItemMaster::FindAllInPeriod(BeginnerShopOpening opening) {
  return Where(MasterRepository::Get<ShopItem>(), [opening](const auto& item) { return IsOnSale(item, opening); });
}

Rows<ShopPayment> ShopPaymentMaster::FindAllById(uint32_t shopItemId) {
  return MasterCache::GetShopPayment(shopItemId);
}
Rows<SpecialItemConfig> SpecialItemConfigMaster::FindAllByShopItemId(uint32_t shopItemId) {
  return AllWith<&SpecialItemConfig::shop_item_id>(shopItemId);
}
Rows<LabelGroup> LabelGroupMaster::FindAllByGroupId(uint32_t groupId) { return AllWith<&LabelGroup::id>(groupId); }

// Passes no opening, so an item whose beginner hours have run out for the player stays in this
// list until its own sale ends.
List<ShopItem> FindShopItemList(const Shop& shop) { return ShopItemMaster::FindAllInPeriodByShopId(shop.id()); }
Rows<SpecialItemConfig> FindSpecialItemConfigList(const ShopItem& item) {
  return SpecialItemConfigMaster::FindAllByShopItemId(item.id());
}
Rows<LabelGroup> FindLabelGroupList(const ShopItem& item) {
  return LabelGroupMaster::FindAllByGroupId(item.label_group_id());
}

bool IsOnSale(const ShopItem& item, BeginnerShopOpening opening) {
  // The clock is read once so that both checks judge the same moment.
  const auto now = AppDateTime::Now();
  return IsInPeriod(item, now) && now <= CloseTime(item, opening);
}

DateTime CloseTime(const ShopItem& item, BeginnerShopOpening opening) {
  const auto close = AppDateTime::ParseDateTime(item.close_date());
  if (item.beginner_limit_hour() == 0 || !opening) return close;
  // The earlier end wins. If the sale closes at 00:00 on day 30 and the limit is 72 hours, an
  // opening on day 1 at 10:00 ends it on day 4 at 10:00, but an opening on day 29 leaves the close
  // on day 30.
  return std::min(close, opening->AddHours(item.beginner_limit_hour()));
}

bool IsCashingRequired(const ShopPayment& payment) {
  return payment.type() == Currency::Cash || payment.type() == Currency::SubScription;
}

bool IsAnyBuyItemForBeginner(const app::StoredContext& player) {
  const auto who = player.Get<puser::Player>();
  const auto opening = who ? AppDateTime::TryParseDateTime(who->newbie_shop_opened_at()) : std::nullopt;
  // Must come before the search: CloseTime takes an empty opening as no limit, so items would
  // count for a player whose beginner shop has no opening time.
  if (!opening) return false;
  const auto now = AppDateTime::Now();
  return std::ranges::any_of(MasterRepository::Derived<BeginnerItems>().items, [&](const auto* item) {
    return IsInPeriod(*item) && now < CloseTime(*item, opening) && !app::IsPurchased(player, *item);
  });
}

}  // namespace master
