/*
 * Works out what a daily pack pays next and how far the player has come with it. The pack's config
 * row gives the reward of a day, of a missed day and the extra one; the purchase record gives the
 * last collection, from which the missed days follow. Without a record only the values from the
 * master data are filled in.
 */
#include "features/economy/shop/rules/daily_pack.h"

#include "app/clock/app_date_time.h"
#include "engine/errors.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/economy/shop/rules/pack_term.h"
#include "features/economy/shop/rules/shop_item.h"
#include "master/master_util.h"
#include "master/queries/owned.h"

namespace economy {
namespace {

uint32_t MostMissesPaid() { return master::MasterUtil::GetConstantValue<uint32_t>("daily_pack_forget_limit"); }

const pmaster::SpecialItemConfig& TermsOf(const ShopItem& item) {
  const auto rows = item.SpecialItemConfigList();
  if (item.ItemType() != proto::ShopItemType::SpecialDailyPack || rows.empty())
    throw engine::ArgumentError("This is no daily pack: " + std::to_string(item.Id()), "item");
  return *rows.front();
}

common::Bonus RewardOf(uint32_t groupId) {
  using common::BonusFactory;
  return BonusFactory::CreateOrUnknown([groupId] { return BonusFactory::CreateByGroupID(groupId); });
}

}  // namespace

bool CanCollectDailyPack(const ShopItem& item) {
  const auto record = item.Bought();
  return record && master::CanReceiveReward(*record, app::AppDateTime::Now());
}

uint32_t PaidMissCount(engine::DateTime lastCollection, engine::DateTime now) {
  // Collected on the 3rd and asked on the 6th: 3 days apart, less one, makes 2 missed days, the
  // 4th and the 5th. On the same day this is -1, which has to be raised to 0 before the cast, or
  // it would become a huge unsigned number and pay the full limit.
  const int missed = (now.Date() - lastCollection.Date()).Days() - 1;
  return std::min(static_cast<uint32_t>(std::max(missed, 0)), MostMissesPaid());
}

ShopDetailDailyPack::ShopDetailDailyPack(const ShopItem& item) : maxMissCount(MostMissesPaid()) {
  const auto& terms = TermsOf(item);
  dailyBonusMaster = RewardOf(terms.reward_group_id());
  dailyBonus = dailyBonusMaster;
  addBonus = RewardOf(terms.param2());
  addRewardPerCount = terms.param3();

  const auto record = item.Bought();
  if (!record) return;
  const auto now = app::AppDateTime::Now();
  // `purchased_at` serves as the time of the last collection. If it can't be parsed, `now` takes
  // its place and no day counts as missed.
  const uint32_t missed = PaidMissCount(app::AppDateTime::TryParseDateTime(record->purchased_at()).value_or(now), now);
  // Only the quantity of the missed-day reward is used: 100 a day, 20 per missed day and 2 missed
  // days give 140.
  dailyBonus.quantity += RewardOf(terms.param1()).quantity * missed;
  receivedCount = record->purchase_count();
  isReceived = !CanCollectDailyPack(item);
  remainDayCount = RemainingPackDays(*record);
  endDateText = PackEndText(*record);
}

}  // namespace economy
