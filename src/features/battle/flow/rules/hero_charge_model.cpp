#include "features/battle/flow/rules/hero_charge_model.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "engine/rx/time.h"
#include "features/common/rewards/rules/currency_quantities.h"
#include "proto/stored_contents.pb.h"

namespace battle {
namespace {

// Empty: it never happened.
bool IsToday(const std::string& date) { return !date.empty() && app::IsSameAppdate(date, app::AppDateTime::Now()); }

}  // namespace

HeroChargeModel::HeroChargeModel(uint32_t areaId, uint32_t chargeLimit, std::vector<uint32_t> prices)
    : areaId(areaId), chargeLimit(chargeLimit), prices(std::move(prices)) {
  const auto& stored = app::StoredContext::Instance();
  const auto changes = stored.ObserveStoredData<proto::StoredContentsHero>()
                           .AsUnit()
                           .Merge(common::OrbQuantitiesByStoredContext(stored).ObserveOrbQuantity().AsUnit())
                           .Merge(rx::Interval(1).AsUnit());  // for the change of day
  subscriptions << changes.Subscribe([this](rx::Unit) { Recompute(); });
  Recompute();
}

void HeroChargeModel::Recompute() {
  const auto& stored = app::StoredContext::Instance();
  const auto found = app::FindRecordIf(stored.Get<proto::StoredContentsHero>(),
                                       [this](const puser::ContentsHero& hero) { return hero.area_id() == areaId; });
  const auto& rights = found ? *found : puser::ContentsHero::default_instance();
  const uint32_t boughtToday = IsToday(rights.last_paid_at()) ? rights.daily_paid() : 0;
  const uint32_t orbs = common::OrbQuantitiesByStoredContext(stored).GetOrbQuantity().Total();

  count = (IsToday(rights.free_used_at()) ? 0 : 1) + static_cast<int32_t>(rights.total_paid() - rights.used_paid());
  chargedCount = static_cast<int32_t>(boughtToday);
  price = boughtToday < prices.size() ? prices[boughtToday] : 0;
  canPay = orbs >= Price();
  canCharge = Count() == 0 && boughtToday < chargeLimit && CanPay();
}

}  // namespace battle
