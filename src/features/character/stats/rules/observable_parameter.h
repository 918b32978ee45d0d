// The player's total, rebuilt whenever something that it depends on changes.

#pragma once

#include "engine/rx/property.h"
#include "features/character/stats/rules/parameter_factory.h"

namespace character {

// Observes from its construction to its destruction. Its streams give the current value first and then one value for
// each rebuild, equal or not; they are silent while the player has no job or deck yet.
class ObservableParameter {
 public:
  explicit ObservableParameter(const app::StoredContext& stored, bool isJobDeckArena = false);

  rx::Observable<ParameterSet> ObserveParameterChanged() const;
  rx::Observable<uint32_t> ObservePowerChanged() const;

 private:
  rx::ReactiveProperty<ParameterFactory::Total> total{std::nullopt};
  rx::CompositeDisposable subscriptions;
};

struct ObservableParameterFactory {
  static std::unique_ptr<ObservableParameter> CreateByTotal(bool isJobDeckArena = false);
};

// The player's power for as long as the subscription lasts.
rx::Observable<uint32_t> ObservePlayerPower();

}  // namespace character
