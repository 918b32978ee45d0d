#include "world/player_marks.h"

#include <algorithm>

#include "proto/stored_data.pb.h"

namespace world {

uint32_t HighestJobLevel(const proto::StoredData& data) {
  uint32_t highest = 0;
  for (const auto& [id, job] : data.job().list()) highest = std::max(highest, job.level());
  return highest;
}

uint32_t FavoriteEquipment(const proto::StoredData& data) {
  constexpr uint32_t kFirstCompanion = 10001;
  const auto& owned = data.equipment().list();
  const auto favorite = owned.find(data.player().favorite_equipment_id_1());
  return favorite == owned.end() ? kFirstCompanion : favorite->second.equipment_id();
}

}  // namespace world
