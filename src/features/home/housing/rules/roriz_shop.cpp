#include "features/home/housing/rules/roriz_shop.h"

#include "app/stored_data/contents_queries.h"
#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/text/format.h"
#include "features/common/rewards/rules/assignment_progress.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/economy/passes/rules/advertisement_badge.h"
#include "features/economy/shop/rules/shop_purchases.h"
#include "features/home/housing/rules/roriz_item_repository.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/shops.h"
#include "pmaster/condition.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/roriz.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/enum_item.pb.h"
#include "proto/enum_reward.pb.h"
#include "schema/each_row.h"
#include "schema/enumeration.h"

namespace home {
namespace {

constexpr auto kShopOffers = proto::AdvertisingType::Shop;

uint32_t ConditionProgress(const app::StoredContext& stored, const pmaster::ConditionCategory& condition) {
  uint32_t progress = 0;
  common::AssignmentProgressRepositoryByStoredContext progresses(stored);
  progresses.ObserveCurrentProgress({condition.condition_type_id(), condition.condition_group_id()})
      .Subscribe([&progress](uint32_t value) { progress = value; })
      .Dispose();
  return progress;
}

}  // namespace

RorizShopItem::RorizShopItem(const app::StoredContext& stored, const pmaster::ShopItem& row)
    : stored(&stored), row(&row) {
  const common::Bonus bonus = common::BonusFactory::CreateByGroupID(row.reward_group_id());
  const auto payments = master::MasterCache::GetShopPayment(row.id());
  if (!bonus.item || (row.advertising_id() == 0 && payments.empty()))
    throw engine::InvalidOperation("The housing shop's item " + std::to_string(row.id()) +
                                   " lacks its goods or price.");
  goods = &*bonus.item;
  if (row.advertising_id() == 0) payment = payments.front();
}

economy::Advertisement RorizShopItem::Advertisement() const {
  return economy::AdvertisementRepository::Create(row->advertising_id());
}

uint32_t RorizShopItem::HousingType() const { return HousingTypeOf(*goods); }

uint32_t RorizShopItem::PurchaseCount() const {
  const uint32_t count = app::GetPurchaseCount(*stored, row->id());
  const bool isForRoom =
      goods->type() == proto::ItemCategory::RorizItem || goods->type() == proto::ItemCategory::RorizFurniture;
  if (count != 0 || !isForRoom) return count;
  return app::GetItemQuantity(*stored, proto::RewardItemCategory::Item, goods->id()) > 0 ? 1 : 0;
}

bool RorizShopItem::IsPurchased() const { return row->limit_count() != 0 && PurchaseCount() >= row->limit_count(); }

bool RorizShopItem::IsSoldOut() const {
  return IsPurchased() || (!payment && Advertisement().GetRemainingCount() == 0);
}

std::string RorizShopItem::LabelText() const {
  const auto labels = master::InPeriod(master::FindLabelGroupList(*row));
  return labels.empty() ? "" : app::Term(engine::Format("Field/ShopLabel{0}", labels.front()->type())).ToString();
}

std::string RorizShopItem::GetTextRestriction() const {
  if (row->open_shop_mission_id() == 0) return {};
  if (app::MaxJobLv(*stored) < row->open_job_lv()) return app::Term("Field/ConditionLevelReached", row->open_job_lv());
  const auto mission = master::Find<pmaster::ShopMission>(row->open_shop_mission_id());
  const auto condition = master::Find<pmaster::ConditionCategory>(mission->condition_category_id());
  if (ConditionProgress(*stored, *condition) >= mission->type_value()) return {};
  return engine::Format(master::MasterUtil::GetText(condition->text_description()), mission->type_value());
}

uint32_t RorizShopItem::MostAtOnce() const {
  if (!payment) return 1;
  const auto currency = schema::Known<proto::PaymentType::Enum>(payment->type());
  if (currency != proto::PaymentType::RorizCoin && currency != proto::PaymentType::InteriorCoin) return 1;
  const uint64_t held = app::GetQuantity(*stored, currency).value_or(0);
  return std::max(economy::MostToBuy(*row, app::GetPurchaseCount(*stored, row->id()), payment->price(), held), 1u);
}

master::List<pmaster::Shop> RorizShopRepository::Shops() {
  const auto rows = master::ShopMaster::FindAllByType(proto::ShopType::RorizShop);
  master::List<pmaster::Shop> shops(rows.begin(), rows.end());
  std::ranges::stable_sort(shops, std::greater(), &pmaster::Shop::priority);
  return shops;
}

std::vector<RorizShopItem> RorizShopRepository::FindItems(const app::StoredContext& stored, const pmaster::Shop& shop,
                                                          uint32_t housingType) {
  const bool isFiltered = shop.sub_category() == proto::ShopSubCategory::RorizItem ||
                          shop.sub_category() == proto::ShopSubCategory::RorizFurniture;
  std::vector<RorizShopItem> items;
  schema::UseEach(master::InPeriod(master::MasterCache::GetShopItemByShopId(shop.id())), [&](const auto* row) {
    const RorizShopItem item(stored, *row);
    if (!isFiltered || item.HousingType() == housingType) items.push_back(item);
  });
  std::ranges::stable_sort(items, {}, [](const RorizShopItem& item) {
    return std::pair(item.IsPurchased(), item.Master().display_primary_num());
  });
  return items;
}

bool RorizShopAdvertisementBadge::IsShow() { return economy::AdvertisementBadge::IsShow(kShopOffers); }

void RorizShopAdvertisementBadge::Showed() { economy::AdvertisementBadge::Showed(kShopOffers); }

rx::Observable<rx::Unit> RorizShopAdvertisementBadge::ObserveUpdate() {
  return economy::AdvertisementBadge::ObserveBadge(kShopOffers).AsUnit();
}

}  // namespace home
