// Videos that a player watches in place of paying.

#pragma once

#include "proto/enum_reward.pb.h"
#include "world/request.h"

namespace world {

// Counts one view of the slot of that type, or refuses when none is left in this period.
void CountAdvertisement(Request& request, proto::AdvertisingType::Enum type);

}  // namespace world
