// The player's rights to the rewards of a hero battle. One is free each day. When none is left, the player can buy
// ("charge") more during the battle.

#pragma once

#include <cstdint>
#include <vector>

#include "engine/rx/property.h"

namespace battle {

// Follows the user data and the change of day. Each stream emits the current value, then changes.
class HeroChargeModel {
 public:
  // `prices` has the price of the day's first charge, of the second, and so on.
  HeroChargeModel(uint32_t areaId, uint32_t chargeLimit, std::vector<uint32_t> prices);

  uint32_t AreaId() const { return areaId; }
  uint32_t ChargeLimit() const { return chargeLimit; }           // for each day
  int32_t Count() const { return count.Value(); }                // remaining rights
  int32_t ChargedCount() const { return chargedCount.Value(); }  // charges of today
  uint32_t Price() const { return price.Value(); }
  bool CanPay() const { return canPay.Value(); }
  bool CanCharge() const { return canCharge.Value(); }
  bool IsBlock() const { return isBlock.Value(); }  // true during the confirmation and the request
  void OnBlock(bool block) { isBlock = block; }

  rx::Observable<int32_t> ObserveCount() const { return count; }
  rx::Observable<int32_t> ObserveChargedCount() const { return chargedCount; }
  rx::Observable<uint32_t> ObservePrice() const { return price; }
  rx::Observable<bool> ObserveCanPay() const { return canPay; }
  rx::Observable<bool> ObserveCanCharge() const { return canCharge; }
  rx::Observable<bool> ObserveBlock() const { return isBlock; }

 private:
  void Recompute();

  uint32_t areaId;
  uint32_t chargeLimit;
  std::vector<uint32_t> prices;
  rx::ReactiveProperty<int32_t> count, chargedCount;
  rx::ReactiveProperty<uint32_t> price;
  rx::ReactiveProperty<bool> canPay, canCharge, isBlock;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
