#include "features/battle/flow/rules/hero_charge_model.h"

#include "app/stored_data/stored_context.h"
#include "engine/rx/time.h"
#include "features/common/rewards/rules/currency_quantities.h"
#include "features/dungeons/stages/rules/start/dungeon_hero_reward_acquire_rights.h"
#include "proto/stored_contents.pb.h"

namespace battle {

HeroChargeModel::HeroChargeModel(uint32_t areaId, uint32_t chargeLimit, std::vector<uint32_t> prices)
    : areaId(areaId), chargeLimit(chargeLimit), prices(std::move(prices)) {
  const auto& stored = app::StoredContext::Instance();
  const auto changes = stored.ObserveStoredData<proto::StoredContentsHero>()
                           .AsUnit()
                           .Merge(common::OrbQuantitiesByStoredContext(stored).ObserveOrbQuantity().AsUnit())
                           .Merge(rx::Interval(1).AsUnit());  // notices the next day
  subscriptions << changes.Subscribe([this](rx::Unit) { Recompute(); });
  Recompute();
}

void HeroChargeModel::Recompute() {
  const auto& stored = app::StoredContext::Instance();
  const dungeons::DungeonHeroRewardAcquireRights rights(stored, areaId);
  const uint32_t boughtToday = rights.PurchasedCount();
  const uint32_t orbs = common::OrbQuantitiesByStoredContext(stored).GetOrbQuantity().Total();

  count = static_cast<int32_t>(rights.CurrentCount());
  chargedCount = static_cast<int32_t>(boughtToday);
  price = boughtToday < prices.size() ? prices[boughtToday] : 0;
  canPay = orbs >= Price();
  canCharge = Count() == 0 && boughtToday < chargeLimit && CanPay();
}

}  // namespace battle
