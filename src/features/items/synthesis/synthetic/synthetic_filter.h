// The player's filter of the synthesis list. Each of the two kinds of synthesis saves its own.

#pragma once

#include "features/items/blacksmith/list/possession_equipment.h"
#include "features/items/equipment/rules/filter_data.h"

namespace items {

// Shows the list's filter button and applies the filter until the list is closed.
class SyntheticFilter {
 public:
  SyntheticFilter(PossessionEquipment& list, SubTitleType kind);

 private:
  FilterRepository repository;
  rx::CompositeDisposable subscriptions;
};

}  // namespace items
