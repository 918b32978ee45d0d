// A pack that grants boosts while it runs.

#pragma once

#include "master/master_data.h"

namespace pmaster {
class Boost;
class ShopItem;
}  // namespace pmaster

namespace economy {

master::List<pmaster::Boost> BoostsOf(const pmaster::ShopItem& pack);

}  // namespace economy
