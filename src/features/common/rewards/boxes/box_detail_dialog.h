// The dialogs with the contents of boxes, for the inventory and the shop. They close when the result is disposed.

#pragma once

#include "engine/rx/disposable.h"
#include "master/master_data.h"

namespace pmaster {
class Item;
class Reward;
}  // namespace pmaster

namespace common {

struct BoxDetailDialog {
  // Lists the contents of random boxes with their chances.
  static rx::Disposable OpenRandomBoxEmissionRate(master::Rows<pmaster::Item> randomBoxes);
  // Lists the equipment that a choice box offers, at maximum growth.
  static rx::Disposable OpenSelectionBoxDetail(master::Rows<pmaster::Reward> rewards);
};

}  // namespace common
