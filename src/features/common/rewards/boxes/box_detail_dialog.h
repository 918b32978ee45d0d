// What boxes contain, for the inventory and the shop. Disposing a result closes the dialog early.

#pragma once

#include "engine/rx/disposable.h"
#include "master/master_data.h"

namespace pmaster {
class Item;
class Reward;
}  // namespace pmaster

namespace common {

struct BoxDetailDialog {
  // The chance of each content.
  static rx::Disposable OpenRandomBoxEmissionRate(master::Rows<pmaster::Item> randomBoxes);
  // The equipment that a choice box offers, at maximum growth.
  static rx::Disposable OpenSelectionBoxDetail(master::Rows<pmaster::Reward> rewards);
};

}  // namespace common
