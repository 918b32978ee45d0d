#pragma once

#include "engine/rx/disposable.h"

namespace common {
class ItemIconView;
}  // namespace common

namespace pmaster {
class Item;
}  // namespace pmaster

namespace home {

// Shows the item without a quantity. A tap opens its details, until the result is disposed.
rx::Disposable ShowHousingItem(common::ItemIconView& icon, const pmaster::Item& item);

}  // namespace home
