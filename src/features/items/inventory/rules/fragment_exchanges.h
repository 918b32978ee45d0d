// The exchanges for a fragment, without those of events.

#pragma once

#include <optional>

#include "engine/checked.h"
#include "features/common/rewards/rules/bonus.h"

namespace pmaster {
class Exchange;
}  // namespace pmaster

namespace items {

struct FragmentExchange {
  uint32_t id;
  common::Bonuses materials;  // the fragment first; without the cost
  common::Bonuses results;
  std::optional<common::Bonus> cost;  // dodo or red orbs
  const pmaster::Exchange* exchangeMaster;
};

// One for each load of the master data. Exchanges without a material or a result are logged and left out.
class FragmentExchangeRepository {
 public:
  FragmentExchangeRepository();

  // An open exchange, if there are several. Null also for one that the dialog can't show: more than two materials, or
  // several results.
  static engine::Checked<const FragmentExchange> FindByFragmentItemId(uint32_t itemId);

 private:
  void Add(const pmaster::Exchange& row);

  std::vector<FragmentExchange> exchanges;
};

}  // namespace items
