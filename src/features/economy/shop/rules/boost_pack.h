// A pack that grants boosts while it runs.

#pragma once

#include "master/master_data.h"

namespace pmaster {
class Boost;
}

namespace economy {

class ShopItem;

master::List<pmaster::Boost> BoostsOf(const ShopItem& pack);

}  // namespace economy
