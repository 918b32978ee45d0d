#include "features/economy/shop/rules/shop_item.h"

#include <charconv>
#include <span>

#include "app/clock/app_date_time.h"
#include "app/stored_data/contents_queries.h"
#include "app/stored_data/player_queries.h"
#include "app/text/number_text.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/economy/shop/rules/pack_term.h"
#include "features/economy/shop/rules/shop_item_lock.h"
#include "features/economy/shop/rules/shop_purchases.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/rewards.h"
#include "master/queries/shops.h"
#include "pmaster/item.pb.h"
#include "pmaster/job.pb.h"
#include "pmaster/reward.pb.h"
#include "pmisc/guild_facility.pb.h"
#include "proto/enum_item.pb.h"
#include "schema/each_row.h"
#include "schema/enumeration.h"

namespace economy {
namespace {

using app::AppDateTime;
using common::BonusType;
using engine::DateTime;

DateTime EndOfSale(const app::StoredContext& stored, const pmaster::ShopItem& row, uint32_t specialSaleId) {
  const auto sale = app::FindRecordIf(stored.Get<proto::StoredShopSpecialSale>(), [specialSaleId](const auto& record) {
    return specialSaleId != 0 && record.shop_special_sale_id() == specialSaleId;
  });
  if (sale) return AppDateTime::ParseDateTime(sale->expired_at());
  return master::CloseTime(row, AppDateTime::TryParseDateTime(stored.Get<puser::Player>()->newbie_shop_opened_at()));
}

bool IsCurrentJobLevelMax(const app::StoredContext& stored) {
  const auto job = app::CurrentJob(stored);
  const auto row = job ? master::Find<pmaster::Job>(job->job_id()) : nullptr;
  return row && job->level() >= row->max_lv();
}

}  // namespace

bool IsRunningPack(const app::StoredContext& stored, const pmaster::ShopItem& row) {
  const auto record = IsTimedPack(row.type()) ? FindUserShopItem(stored, row.id()) : nullptr;
  return record && AppDateTime::IsBefore(AppDateTime::Now(), record->expired_at());
}

ShopItem::ShopItem(const pmaster::ShopItem& row, std::shared_ptr<ShopUserData> data, Category category,
                   uint32_t specialSaleId)
    : row(&row),
      userData(std::move(data)),
      category(category),
      openDate(AppDateTime::ParseDateTime(row.open_date())),
      displayEndDate(EndOfSale(userData->Stored(), row, specialSaleId)) {
  (void)Payment();  // throws for a row without a price, before any screen uses it
  (void)CurrentPurchaseState();
}

master::Rows<pmaster::SpecialItemConfig> ShopItem::SpecialItemConfigList() const {
  return master::FindSpecialItemConfigList(*row);
}

std::string ShopItem::Name() const { return master::MasterUtil::GetText(row->text_name()); }

std::string ShopItem::Description() const { return master::MasterUtil::GetText(row->text_description()); }

assets::AssetPath ShopItem::AssetPath() const { return assets::AssetPath(std::to_string(row->resource_id())); }

bool ShopItem::IsShowEffect() const {
  int effect = 0;
  std::from_chars(row->effect().data(), row->effect().data() + row->effect().size(), effect);
  return effect > 0;
}

ShopItemLabelType ShopItem::CurrentLabelType() const {
  constexpr int kNewDays = 7;
  if (AppDateTime::Now() < openDate.AddDays(kNewDays)) return ShopItemLabelType::New;
  const auto labels = master::InPeriod(master::FindLabelGroupList(*row));
  return labels.empty() ? ShopItemLabelType::None : schema::Known<ShopItemLabelType>(labels.front()->type());
}

const common::Bonuses& ShopItem::BonusList() const {
  if (!bonusList) {
    bonusList = row->reward_group_id() == 0 ? common::Bonuses()
                                            : common::BonusFactory::CreateListByGroupID(row->reward_group_id());
  }
  return *bonusList;
}

common::Bonuses ShopItem::PackBonus() const {
  if (row->reward_group_id() == 0) return {};
  return common::BonusFactory::CreateListByGroupID(row->reward_group_id(), common::BonusFactory::ListType::Hatena);
}

common::Bonuses ShopItem::FirstPurchaseBonus() const {
  const auto bought = Bought();
  if (row->first_buy_reward_group_id() == 0 || (bought && bought->purchase_total_count() != 0)) return {};
  return common::BonusFactory::CreateListByGroupID(row->first_buy_reward_group_id());
}

bool ShopItem::ContainsExpBonus() const {
  return std::ranges::any_of(BonusList(), [](const common::Bonus& bonus) {
    return bonus.type == BonusType::JobExp || bonus.type == BonusType::ExpItemGradeLow ||
           bonus.type == BonusType::ExpItemGradeHigh;
  });
}

master::List<pmaster::Item> ShopItem::RandomBoxes() const {
  master::List<pmaster::Item> boxes;
  if (row->display_random_box_rate_flag() == 0) return boxes;
  for (const auto& bonus : BonusList()) {
    if (bonus.item && bonus.item->type() == proto::ItemCategory::RandomBox) boxes.push_back(&*bonus.item);
  }
  return boxes;
}

master::List<pmaster::Reward> ShopItem::SelectionBoxRewards() const {
  master::List<pmaster::Reward> offered;
  if (row->display_select_box_flag() == 0) return offered;
  for (const auto& bonus : BonusList()) {
    if (!bonus.item || bonus.item->type() != proto::ItemCategory::ChoiceBox) continue;
    for (const auto* reward : master::RewardMaster::FindAllByGroupId(bonus.item->reward_group_id())) {
      if (reward->target_type() == proto::RewardItemCategory::Equipment) offered.push_back(reward);
    }
  }
  return offered;
}

ShopPayment ShopItem::Payment() const {
  const auto& payment =
      ShopPayment::Choose(row->id(), [this](const auto& each) { return userData->GetCurrencyQuantity(each); });
  const auto gacha = Gacha();
  return {payment, gacha ? gacha->CurrentGachaConfig() : nullptr};
}

std::optional<ShopItemGacha> ShopItem::Gacha() const {
  return ShopItemGacha::Create(*row, app::GetPurchaseCount(userData->Stored(), row->id()), SpecialItemConfigList());
}

app::RecordPtr<puser::ShopItem> ShopItem::Bought() const { return FindUserShopItem(userData->Stored(), row->id()); }

PurchaseHistory ShopItem::History() const {
  const auto historyOf = [](const auto& record) -> PurchaseHistory {
    if (!record) return {};
    return {record->purchase_count(), AppDateTime::TryParseDateTime(record->purchased_at()).value_or(DateTime())};
  };
  if (ItemType() == proto::ShopItemType::Boost) return {};
  return ItemType() == proto::ShopItemType::GuildMasterShop ? historyOf(userData->FindGuildShopItem(row->id()))
                                                            : historyOf(Bought());
}

ShopItemLimitPurchaseStock ShopItem::LimitPurchaseStock() const { return {*row, History(), AppDateTime::Now()}; }

ShopItemFreePurchaseStock ShopItem::FreePurchaseStock() const { return {*row, History(), AppDateTime::Now()}; }

bool ShopItem::IsExpired() const { return !AppDateTime::IsInRange(AppDateTime::Now(), openDate, displayEndDate); }

ShopItemPurchaseState ShopItem::CurrentPurchaseState() const {
  if (IsPurchasing()) return ShopItemPurchaseState::InPurchasing;
  if (IsExpired()) return ShopItemPurchaseState::Expired;
  const bool needsFortress = row->release_condition_type() == ShopReleaseCondition::AcquiredFortressRank;
  if (needsFortress && userData->GetGuildDomainRank() < row->release_condition_value())
    return ShopItemPurchaseState::NoPermission;
  if (ItemType() == proto::ShopItemType::GuildMasterShop && !userData->IsGuildMaster())
    return ShopItemPurchaseState::NoPermission;
  if (const auto gacha = Gacha(); gacha && !gacha->CanPurchase()) return ShopItemPurchaseState::Lack;
  if (FreePurchaseStock().canPurchase) return ShopItemPurchaseState::Free;
  return LimitPurchaseStock().IsStock() ? ShopItemPurchaseState::InStock : ShopItemPurchaseState::Lack;
}

std::string ShopItem::UnavailableReason() const {
  return ContainsExpBonus() && IsCurrentJobLevelMax(userData->Stored())
             ? app::Term("Shop/PurchaseUnavailableErrorExp").ToString()
             : "";
}

ShopItemPtr TryMakeShopItem(const pmaster::ShopItem& row, std::shared_ptr<ShopUserData> data,
                            ShopItem::Category category, uint32_t specialSaleId) {
  const auto made = schema::MakeEach(std::span(&row, 1), [&](const pmaster::ShopItem& each) {
    return std::make_shared<const ShopItem>(each, data, category, specialSaleId);
  });
  return made.empty() ? nullptr : made.front();
}

}  // namespace economy
