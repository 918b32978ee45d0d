// Trading items, dodo or orbs for a reward. These are cheap, copyable views: everything about the player is read from
// the stored data when asked. Streams emit the current value, then changes.

#pragma once

#include <optional>

#include "engine/rx/observable.h"
#include "engine/values/date_time.h"
#include "features/common/rewards/rules/bonus.h"

namespace app {
class StoredContext;
}  // namespace app
namespace pmaster {
class Exchange;
class ExchangeGroup;
}  // namespace pmaster

namespace common {

class ExchangeMaterial {
 public:
  ExchangeMaterial(const app::StoredContext& stored, const pmaster::ExchangeGroup& row);

  const std::optional<Bonus>& RequirementBonus() const { return requirement; }  // none for a row that can't be shown
  uint32_t RequirementQuantity() const;
  uint32_t OwnQuantity() const;
  bool IsSatisfied() const { return OwnQuantity() >= RequirementQuantity(); }

  rx::Observable<uint32_t> ObserveOwnQuantity() const;
  rx::Observable<Bonus> ObserveOwnBonus() const;  // the requirement's icon with the owned quantity
  rx::Observable<bool> ObserveSatisfiedQuantity() const;

 private:
  const app::StoredContext* stored;
  const pmaster::ExchangeGroup* row;
  std::optional<Bonus> requirement;
};

class Exchange {
 public:
  // With a `lastResetDate`, exchanges made before it no longer count against the limit.
  Exchange(const app::StoredContext& stored, const pmaster::Exchange& row,
           std::optional<engine::DateTime> lastResetDate = {});

  static std::vector<Exchange> FindAllByEventId(const app::StoredContext& stored, uint32_t eventId,
                                                std::optional<engine::DateTime> lastResetDate = {});

  const pmaster::Exchange& Master() const { return *row; }
  const std::vector<ExchangeMaterial>& MaterialList() const { return materials; }
  const Bonuses& ResultList() const { return results; }
  Bonuses GetRewardList(uint32_t exchangeCount) const;
  bool IsPickupItem() const;

  bool IsUnlimitedExchange() const;
  uint32_t RemainingCount() const;  // 0 for an unlimited one
  bool HasReachedLimit() const { return !IsUnlimitedExchange() && RemainingCount() == 0; }

  // The master row of the first result.
  engine::Checked<const pmaster::Item> TargetItemMaster() const {
    return results.empty() ? nullptr : results.front().item.get();
  }
  uint32_t PossessionCount() const;
  bool IsNonPossession() const { return PossessionCount() == 0; }
  bool IsPossessionCountConsideration() const;  // a housing item: nobody needs a second one

  bool IsExchangeable() const;

  rx::Observable<uint32_t> ObserveRemainingCount() const;
  rx::Observable<bool> ObserveReachedExchangeCountLimit() const;
  rx::Observable<bool> ObserveExchangeable() const;

 private:
  uint32_t UsedCount() const;

  const app::StoredContext* stored;
  const pmaster::Exchange* row;
  std::optional<engine::DateTime> lastResetDate;
  std::vector<ExchangeMaterial> materials;
  Bonuses results;
};

}  // namespace common
