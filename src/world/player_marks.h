// What others see of a player besides the name.

#pragma once

#include <cstdint>

namespace proto {
class StoredData;
}

namespace world {

uint32_t HighestJobLevel(const proto::StoredData& data);
uint32_t FavoriteEquipment(const proto::StoredData& data);  // the master id of the thumbnail

}  // namespace world
