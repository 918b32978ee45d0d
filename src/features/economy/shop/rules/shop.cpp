#include "features/economy/shop/rules/shop.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/player_queries.h"
#include "engine/log.h"
#include "features/economy/shop/rules/shop_purchases.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/shops.h"
#include "pmaster/shop.pb.h"

namespace economy {
namespace {

using app::AppDateTime;
using Category = proto::ShopSubCategory;

bool IsSoldOut(const ShopItemPtr& item) { return item->CurrentPurchaseState() == ShopItemPurchaseState::Lack; }

// Sorts by priority, with sold-out items last.
void SortItems(std::vector<ShopItemPtr>& items, const std::function<int64_t(const ShopItem&)>& priority) {
  using Place = std::tuple<bool, int64_t, uint32_t>;
  std::map<const ShopItem*, Place> places;
  for (const auto& item : items) places[item.get()] = {IsSoldOut(item), priority(*item), item->Id()};
  std::ranges::sort(items, {}, [&places](const ShopItemPtr& item) { return places.at(item.get()); });
}

// The row's opening date; the earliest date without one, which servers also write as 0.
engine::DateTime OpenDateOf(const auto& row) {
  const auto date = AppDateTime::TryParseDateTime(row.open_date());
  return date && AppDateTime::ToUnixTime(*date) > 0 ? *date : engine::DateTime();
}

}  // namespace

std::string ShopList::SubCategoryName() const { return master::MasterUtil::GetText(master->text_sub_category()); }

Shop::Shop(master::Rows<pmaster::Shop> rows, std::shared_ptr<ShopUserData> data) : userData(std::move(data)) {
  const pmaster::Shop* pickup = nullptr;
  for (const auto* row : rows) {
    if (row->sub_category() == Category::ComeBack && !app::IsComebackPlayer(userData->Stored())) continue;
    if (row->sub_category() == Category::Favorite) {
      pickup = row;
      continue;
    }
    auto list = row->sub_category() == Category::SpecialSale ? CreateSpecialSale(*row) : CreateList(*row);
    SortItems(list.items, [](const ShopItem& item) { return item.Master().display_primary_num(); });
    if (!list.items.empty()) lists.push_back(std::move(list));
  }
  if (pickup) {
    auto list = CreatePickup(*pickup);
    if (!list.items.empty() || !list.banners.empty()) lists.push_back(std::move(list));
  }
  std::ranges::stable_sort(lists, std::greater(), [](const ShopList& list) { return list.master->priority(); });
}

const ShopList* Shop::FindShopList(uint32_t shopId) const {
  const auto found = std::ranges::find(lists, shopId, &ShopList::ShopId);
  return found == lists.end() ? nullptr : &*found;
}

ShopItemPtr Shop::FindShopItemByShopItemId(uint32_t shopItemId) const {
  for (const auto& list : lists) {
    const auto found = std::ranges::find(list.items, shopItemId, &ShopItem::Id);
    if (found != list.items.end()) return *found;
  }
  return nullptr;
}

ShopList Shop::CreateList(const pmaster::Shop& row) const {
  const auto player = userData->Stored().Get<puser::Player>();
  const auto beginnerOpening = AppDateTime::TryParseDateTime(player->newbie_shop_opened_at());
  ShopList list{&row};
  for (const auto* each : master::AllWith<&pmaster::ShopItem::shop_id>(row.id())) {
    if (!master::IsOnSale(*each, beginnerOpening) && !IsRunningPack(userData->Stored(), *each)) continue;
    if (each->job_id() != 0 && each->job_id() != player->job_id()) continue;
    const auto item = TryMakeShopItem(*each, userData, list.SubCategory());
    if (!item) continue;
    list.items.push_back(item);
    list.newestOpenDate = std::max(list.newestOpenDate, OpenDateOf(*each));
  }
  return list;
}

ShopList Shop::CreateSpecialSale(const pmaster::Shop& row) const {
  ShopList list{&row};
  for (const auto& sale : RunningSpecialSales(userData->Stored())) {
    const auto offer = master::Find<pmaster::ShopSpecialSale>(sale->shop_special_sale_id());
    const auto each = offer ? master::Find<pmaster::ShopItem>(offer->shop_item_id()) : nullptr;
    const auto item =
        each ? TryMakeShopItem(*each, userData, list.SubCategory(), sale->shop_special_sale_id()) : nullptr;
    if (!item || IsSoldOut(item)) continue;
    list.items.push_back(item);
    list.newestOpenDate = std::max(list.newestOpenDate, OpenDateOf(*each));
  }
  return list;
}

ShopList Shop::CreatePickup(const pmaster::Shop& row) const {
  ShopList list{&row};
  std::map<const ShopItem*, uint32_t> priorities;
  for (const auto* pickup : master::ShopMaster::FindPickups()) {
    const auto item = pickup->shop_item_id() == 0 ? nullptr : FindShopItemByShopItemId(pickup->shop_item_id());
    const bool isForOthers = !item && master::Find<pmaster::ShopItem>(pickup->shop_item_id());
    if (isForOthers && pickup->target().empty()) continue;  // such as goods for another job
    const bool isBanner = pickup->resource_id() != 0;
    if (!item && (!isBanner || pickup->target().empty())) {
      engine::LogError(isBanner ? engine::Format("Pickup item and target are not set. id:{0}.", pickup->id())
                                : engine::Format("Pickup shop item not found. id:{0}.", pickup->shop_item_id()));
      continue;
    }
    if (isBanner) {
      list.banners.push_back({item, pickup->target(), assets::AssetPath(std::to_string(pickup->resource_id()))});
    } else if (priorities.emplace(item.get(), pickup->priority()).second) {
      list.items.push_back(item);
    }
    list.newestOpenDate = std::max(list.newestOpenDate, OpenDateOf(*pickup));
  }
  SortItems(list.items, [&priorities](const ShopItem& item) { return -int64_t{priorities.at(&item)}; });
  return list;
}

}  // namespace economy
