// The player's balances, and how a price in orbs would be paid. The server decides every real payment.

#pragma once

#include <cstdint>
#include <string>

#include "engine/rx/observable.h"

namespace app {
class StoredContext;
}  // namespace app

namespace common {

struct OrbQuantity {
  uint32_t Total() const { return red + blue; }
  std::string ToString() const;  // the total, with separators

  bool operator==(const OrbQuantity&) const = default;

  uint32_t red = 0;
  uint32_t blue = 0;  // free and paid together
};

struct OrbPaymentSimulationResult {
  bool IsCovered() const { return quantityAtBefore.Total() >= requirement; }
  // The orbs that are spent; the whole balance if it isn't enough.
  OrbQuantity Difference() const {
    return {quantityAtBefore.red - quantityAtAfter.red, quantityAtBefore.blue - quantityAtAfter.blue};
  }

  uint32_t requirement = 0;
  OrbQuantity quantityAtBefore;
  OrbQuantity quantityAtAfter;  // empty on a shortfall
};

struct OrbPaymentSimulation {
  // Red orbs are spent first, blue ones cover the rest.
  static OrbPaymentSimulationResult Simulate(OrbQuantity quantity, uint32_t requirement);
};

// Both are cheap views of the stored data. Balances are 0 before the login; streams emit the current value, then
// changes, and may outlive the view.
class OrbQuantitiesByStoredContext {
 public:
  explicit OrbQuantitiesByStoredContext(const app::StoredContext& stored) : stored(stored) {}

  OrbQuantity GetOrbQuantity() const;
  uint32_t GetBlueOrbQuantity() const { return GetOrbQuantity().blue; }

  rx::Observable<OrbQuantity> ObserveOrbQuantity() const;
  rx::Observable<uint32_t> ObserveRedOrbQuantity() const;
  rx::Observable<uint32_t> ObserveBlueOrbQuantity() const;
  rx::Observable<uint32_t> ObserveFreeBlueOrbQuantity() const;
  rx::Observable<uint32_t> ObservePaidBlueOrbQuantity() const;

 private:
  const app::StoredContext& stored;
};

class CurrencyQuantitiesByStoredContext {
 public:
  explicit CurrencyQuantitiesByStoredContext(const app::StoredContext& stored) : stored(stored) {}

  OrbQuantitiesByStoredContext Orbs() const { return OrbQuantitiesByStoredContext(stored); }

  uint64_t GetGuildCoinQuantity() const;
  uint64_t GetJewelQuqntity() const;
  uint64_t GetDodoQuqntity() const;
  uint64_t GetMileageQuqntity() const;
  uint64_t GetYellPointQuqntity() const;

  rx::Observable<uint64_t> ObserveDodoQuantity() const;

 private:
  const app::StoredContext& stored;
};

}  // namespace common
