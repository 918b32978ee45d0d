/*
 * Connects the master rows of an exchange with the player's stored data. The bonuses for costs and
 * results are made once, in the constructors, while owned quantities and used counts are read
 * again on each call. Whether an exchange is possible combines its limit, its materials and, for
 * some items, whether the player already has one. The streams run these same getters after each
 * merge of stored data, so a getter and its stream can't disagree on the rule.
 */
#include "features/common/rewards/rules/exchange.h"

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/common/rewards/rules/currency_quantities.h"
#include "master/look_up.h"
#include "master/queries/events.h"
#include "pmaster/item.pb.h"
#include "proto/stored_data.pb.h"
#include "schema/enumeration.h"

namespace common {
namespace {

// Reads `value` of a copy of the view now and after each merge.
template <class View, class Value>
rx::Observable<Value> ObserveValue(const app::StoredContext& stored, const View& view, Value (View::*value)() const) {
  // The view is captured by value, so the stream works on after the original is gone, but the
  // stored context and the master row must still exist. Any merge triggers a new reading, and
  // equal values in a row are dropped.
  const auto current = [view, value](const auto&) { return (view.*value)(); };
  return stored.ObserveStoredDataDelta().StartWith(nullptr).Select(current).DistinctUntilChanged();
}

// A plain cast would turn 4294967296 into 0; this gives 4294967295 instead.
uint32_t Saturate(uint64_t quantity) { return std::min<uint64_t>(quantity, std::numeric_limits<uint32_t>::max()); }

}  // namespace

ExchangeMaterial::ExchangeMaterial(const app::StoredContext& stored, const pmaster::ExchangeGroup& row)
    : stored(&stored), row(&row), requirement(BonusFactory::Create(row)) {
  using Category = proto::ExchangeItemCategory;
  const auto category = schema::Known<Category::Enum>(row.target_type());
  // An unsupported category is only logged. The material stays usable, but OwnQuantity then gives
  // 0, so any requirement above 0 is unsatisfied.
  if (category != Category::Item && category != Category::Dodo && category != Category::Orb)
    engine::LogError(engine::Format("Undefined category ({0})", engine::EnumName(category)));
}

uint32_t ExchangeMaterial::RequirementQuantity() const { return row->quantity(); }

uint32_t ExchangeMaterial::OwnQuantity() const {
  switch (row->target_type()) {
    case proto::ExchangeItemCategory::Item:
      return app::GetItemQuantity(*stored, proto::RewardItemCategory::Item, row->target_id());
    case proto::ExchangeItemCategory::Dodo:
      return Saturate(CurrencyQuantitiesByStoredContext(*stored).GetDodoQuqntity());
    case proto::ExchangeItemCategory::Orb:
      return OrbQuantitiesByStoredContext(*stored).GetOrbQuantity().Total();
    default:
      return 0;
  }
}

rx::Observable<uint32_t> ExchangeMaterial::ObserveOwnQuantity() const {
  return ObserveValue(*stored, *this, &ExchangeMaterial::OwnQuantity);
}

rx::Observable<Bonus> ExchangeMaterial::ObserveOwnBonus() const {
  // Without a requirement there is no bonus that could carry the owned quantity.
  if (!requirement) return {};
  return ObserveOwnQuantity().Select([required = *requirement](uint32_t quantity) {
    Bonus owned = required;
    owned.quantity = quantity;
    return owned;
  });
}

rx::Observable<bool> ExchangeMaterial::ObserveSatisfiedQuantity() const {
  return ObserveValue(*stored, *this, &ExchangeMaterial::IsSatisfied);
}

Exchange::Exchange(const app::StoredContext& stored, const pmaster::Exchange& row,
                   std::optional<engine::DateTime> lastResetDate)
    : stored(&stored),
      row(&row),
      lastResetDate(lastResetDate),
      results(BonusFactory::CreateList(master::GetResultList(row))) {
  // The materials get the same context, so their quantities and the exchange's counts come from
  // one source.
  for (const auto* material : master::GetMaterialList(row)) materials.emplace_back(stored, *material);
}

std::vector<Exchange> Exchange::FindAllByEventId(const app::StoredContext& stored, uint32_t eventId,
                                                 std::optional<engine::DateTime> lastResetDate) {
  std::vector<Exchange> exchanges;
  for (const auto* row : master::AllWith<&pmaster::Exchange::event_id>(eventId))
    exchanges.emplace_back(stored, *row, lastResetDate);
  return exchanges;
}

// Works on a copy, so `results` keeps the quantities of a single exchange. A result of 3 pieces
// with a count of 4 gives 12.
Bonuses Exchange::GetRewardList(uint32_t exchangeCount) const {
  Bonuses rewards = results;
  for (auto& reward : rewards) reward.quantity *= exchangeCount;
  return rewards;
}

bool Exchange::IsPickupItem() const { return row->pickup_flag() != 0; }
bool Exchange::IsUnlimitedExchange() const { return row->count_limit() == 0; }
// The used count is capped at the limit, because 5 - 7 would wrap to a huge number; here it gives
// 0. A limit of 0 also gives 0, so ask IsUnlimitedExchange before reading 0 as used up.
uint32_t Exchange::RemainingCount() const { return row->count_limit() - std::min(UsedCount(), row->count_limit()); }

// The record has one count and the time of the last exchange, so the count is kept or dropped as a
// whole. With a limit of 3 and 3 exchanges, the last of them before the reset, this returns 0 and
// 3 remain.
uint32_t Exchange::UsedCount() const {
  const auto record = app::FindRecordIf(stored->Get<proto::StoredExchange>(), [this](const puser::Exchange& each) {
    return each.exchange_id() == row->id();
  });
  if (!record) return 0;
  if (!lastResetDate) return record->count();
  // One minute of tolerance, since the server's clock differs from ours.
  const auto last = app::AppDateTime::TryParseDateTime(record->last_exchange_at());
  // A time that can't be parsed makes the count 0, just like one outside the range.
  const bool counts = last && app::AppDateTime::IsInRange(*last, *lastResetDate, app::AppDateTime::Now().AddMinutes(1));
  return counts ? record->count() : 0;
}

// Looks at the first result alone. The cast relies on BonusType sharing its numbers with
// proto::RewardItemCategory.
uint32_t Exchange::PossessionCount() const {
  if (results.empty()) return 0;
  const auto kind = static_cast<proto::RewardItemCategory::Enum>(results.front().type);
  return Saturate(app::GetItemQuantity(*stored, kind, results.front().id));
}

bool Exchange::IsPossessionCountConsideration() const {
  const auto item = TargetItemMaster();
  return item && item->type() == proto::ItemCategory::RorizItem;
}

// Answers for a single exchange, not for a chosen count. An exchange without materials passes the
// material check.
bool Exchange::IsExchangeable() const {
  if (HasReachedLimit() || !std::ranges::all_of(materials, &ExchangeMaterial::IsSatisfied)) return false;
  return !IsPossessionCountConsideration() || IsNonPossession();
}

// The value is computed again after a merge, not as time passes, and the reset date is the one
// given to the constructor. A later reset needs a new view.
rx::Observable<uint32_t> Exchange::ObserveRemainingCount() const {
  return ObserveValue(*stored, *this, &Exchange::RemainingCount);
}

rx::Observable<bool> Exchange::ObserveReachedExchangeCountLimit() const {
  return ObserveValue(*stored, *this, &Exchange::HasReachedLimit);
}

rx::Observable<bool> Exchange::ObserveExchangeable() const {
  return ObserveValue(*stored, *this, &Exchange::IsExchangeable);
}

}  // namespace common
