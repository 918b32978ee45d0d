/*
 * Works out from one area's stored record and the master constants how many hero rewards are left
 * to take and what another costs. The free use and the day's purchases carry a time, and one from
 * an earlier game day counts as unused. Bought rewards are running totals, paid less used, and so
 * carry over to later days.
 */
#include "features/dungeons/stages/rules/start/dungeon_hero_reward_acquire_rights.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "master/master_util.h"
#include "proto/stored_contents.pb.h"

namespace dungeons {

namespace {

// ChargeCost numbers its price constants from 1 up to this.
constexpr uint32_t kPricesOfADay = 2;

}  // namespace

const puser::ContentsHero& DungeonHeroRewardAcquireRights::Record() const {
  const auto record = app::FindRecordIf(stored->Get<proto::StoredContentsHero>(),
                                        [this](const auto& each) { return each.area_id() == areaId; });
  // The default instance is static, so the returned reference stays valid without a record.
  return record ? *record : puser::ContentsHero::default_instance();
}

// The smaller number wins: a limit of 5 still gives 2, so that no purchase is offered without a
// price.
uint32_t DungeonHeroRewardAcquireRights::MaxPurchasableCount() const {
  return std::min(master::MasterUtil::GetConstantValue<uint32_t>("hero_charge_limit"), kPricesOfADay);
}

uint32_t DungeonHeroRewardAcquireRights::CurrentFreeCount() const {
  return app::IsSameAppdate(Record().free_used_at(), app::AppDateTime::Now()) ? 0 : 1;
}

uint32_t DungeonHeroRewardAcquireRights::CurrentPaidCount() const {
  const auto& record = Record();
  // The min keeps the unsigned subtraction from wrapping: 3 paid and 5 used give 0.
  return record.total_paid() - std::min(record.used_paid(), record.total_paid());
}

std::string DungeonHeroRewardAcquireRights::CountText() const {
  return app::Term("Dungeon/LimitRewardInfo", CurrentCount());
}

uint32_t DungeonHeroRewardAcquireRights::PurchasedCount() const {
  const auto& record = Record();
  return app::IsSameAppdate(record.last_paid_at(), app::AppDateTime::Now()) ? record.daily_paid() : 0;
}

uint32_t DungeonHeroRewardAcquireRights::CurrentPurchasableCount() const {
  return MaxPurchasableCount() - std::min(PurchasedCount(), MaxPurchasableCount());
}

// After one purchase today the number is 2 and names hero_charge_price_2; after two it is 3 and
// throws.
uint32_t DungeonHeroRewardAcquireRights::ChargeCost() const {
  const uint32_t number = PurchasedCount() + 1;
  if (number > kPricesOfADay) throw engine::ArgumentError(engine::Format("invalid count : {0}", number), "count");
  return master::MasterUtil::GetConstantValue<uint32_t>(engine::Format("hero_charge_price_{0}", number));
}

}  // namespace dungeons
