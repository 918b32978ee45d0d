// The favourite characters that may appear in a room: the first is steered, two more stand about.

#pragma once

#include <deque>
#include <span>
#include <vector>

#include "master/master_data.h"
#include "puser/roriz.pb.h"

namespace app {
class StoredContext;
}  // namespace app

namespace pmaster {
class Equipment;
}  // namespace pmaster

namespace home {

class UsableFavoriteCharas {
 public:
  // Leaves out unknown ids, and whoever is visiting one of the `placed` items, in any costume.
  UsableFavoriteCharas(std::span<const uint32_t> equipmentIds, std::span<const puser::RorizItemArea> placed);

  // The next one; null when all are used.
  const pmaster::Equipment* GetChara();
  // The next one, or else the default character.
  const pmaster::Equipment& GetEquipmentChara();

 private:
  std::deque<const pmaster::Equipment*> usable;
};

// The master ids of the player's three favourites.
std::vector<uint32_t> FavoriteEquipmentIds(const app::StoredContext& stored);
// Who comes with a lineup. Null, and logged, for one that the master data lacks.
master::RowPtr<pmaster::Equipment> VisitorOfLineup(uint32_t lineupId);

}  // namespace home
