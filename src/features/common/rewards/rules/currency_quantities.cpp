/*
 * Reads balances from two stored records, proto::Currency for orbs and puser::Player for the rest,
 * and works out how orbs would pay a price. Getters read the record at the moment of the call.
 * Streams use a change of the record merely as a signal and then read the balance afresh, so both
 * paths give the same number. The simulation is plain arithmetic on the quantities passed in and
 * touches no stored data.
 */
#include "features/common/rewards/rules/currency_quantities.h"

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "app/text/number_text.h"
#include "proto/user_data.pb.h"
#include "puser/player.pb.h"

namespace common {
namespace {

// Returns a reference and not a copy, so callers take their values from it at once and don't keep
// it.
template <class Record>
const Record& RecordOrEmpty(const app::StoredContext& stored) {
  const auto record = stored.Get<Record>();
  return record ? *record : Record::default_instance();
}

// The initial unit makes a new subscriber get the current balance without waiting for a change.
// Changes to other fields of the record end at DistinctUntilChanged. The lambda holds `stored` by
// reference, so the context must outlive the stream.
template <class Record, class Read>
auto ObserveBalance(const app::StoredContext& stored, Read read) {
  const auto current = [&stored, read](auto) { return std::invoke(read, RecordOrEmpty<Record>(stored)); };
  return stored.ObserveChangedStoredDataDelta<Record>().AsUnit().StartWith({}).Select(current).DistinctUntilChanged();
}

uint32_t BlueOrbsOf(const proto::Currency& currency) { return static_cast<uint32_t>(app::BlueOrbsOf(currency)); }
OrbQuantity OrbsOf(const proto::Currency& currency) { return {currency.red_orb(), BlueOrbsOf(currency)}; }

}  // namespace

std::string OrbQuantity::ToString() const { return app::ToCommaString(Total()); }

// With 30 red and 50 blue, a price of 20 leaves 10 and 50, a price of 60 leaves 0 and 20, and a
// price of 100 leaves the empty result. The comparisons come before the subtractions because
// unsigned values would wrap below zero.
OrbPaymentSimulationResult OrbPaymentSimulation::Simulate(OrbQuantity quantity, uint32_t requirement) {
  if (quantity.red >= requirement) return {requirement, quantity, {quantity.red - requirement, quantity.blue}};
  if (quantity.Total() >= requirement) return {requirement, quantity, {0, quantity.Total() - requirement}};
  return {requirement, quantity, {}};
}

OrbQuantity OrbQuantitiesByStoredContext::GetOrbQuantity() const {
  return OrbsOf(RecordOrEmpty<proto::Currency>(stored));
}

// Red and blue are compared separately, so going from 10 and 5 to 5 and 10 emits although the
// total is still 15.
rx::Observable<OrbQuantity> OrbQuantitiesByStoredContext::ObserveOrbQuantity() const {
  return ObserveBalance<proto::Currency>(stored, OrbsOf);
}

rx::Observable<uint32_t> OrbQuantitiesByStoredContext::ObserveRedOrbQuantity() const {
  return ObserveBalance<proto::Currency>(stored, &proto::Currency::red_orb);
}

rx::Observable<uint32_t> OrbQuantitiesByStoredContext::ObserveBlueOrbQuantity() const {
  return ObserveBalance<proto::Currency>(stored, BlueOrbsOf);
}

rx::Observable<uint32_t> OrbQuantitiesByStoredContext::ObserveFreeBlueOrbQuantity() const {
  return ObserveBalance<proto::Currency>(stored, &proto::Currency::free_blue_orb);
}

rx::Observable<uint32_t> OrbQuantitiesByStoredContext::ObservePaidBlueOrbQuantity() const {
  return ObserveBalance<proto::Currency>(stored, &proto::Currency::paid_blue_orb);
}

uint64_t CurrencyQuantitiesByStoredContext::GetGuildCoinQuantity() const {
  return RecordOrEmpty<puser::Player>(stored).guild_coin();
}

uint64_t CurrencyQuantitiesByStoredContext::GetJewelQuqntity() const {
  return RecordOrEmpty<puser::Player>(stored).topaz();
}

uint64_t CurrencyQuantitiesByStoredContext::GetDodoQuqntity() const {
  return RecordOrEmpty<puser::Player>(stored).dodo();
}

uint64_t CurrencyQuantitiesByStoredContext::GetMileageQuqntity() const {
  return RecordOrEmpty<puser::Player>(stored).mileage();
}

uint64_t CurrencyQuantitiesByStoredContext::GetYellPointQuqntity() const {
  return RecordOrEmpty<puser::Player>(stored).yell();
}

rx::Observable<uint64_t> CurrencyQuantitiesByStoredContext::ObserveDodoQuantity() const {
  return ObserveBalance<puser::Player>(stored, &puser::Player::dodo);
}

}  // namespace common
