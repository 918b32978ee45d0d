// Selects the favourite characters for a room. The player controls the first; up to two others stand in the room.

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
  // Leaves out unknown ids and characters who are visiting one of the `placed` items, in any costume.
  UsableFavoriteCharas(std::span<const uint32_t> equipmentIds, std::span<const puser::RorizItemArea> placed);

  // Returns the next character; null if there is none left.
  const pmaster::Equipment* GetChara();
  // Returns the next character, or the default one if there is none left.
  const pmaster::Equipment& GetEquipmentChara();

 private:
  std::deque<const pmaster::Equipment*> usable;
};

// Returns the master ids of the player's three favourites.
std::vector<uint32_t> FavoriteEquipmentIds(const app::StoredContext& stored);
// Returns the visitor of a lineup. Null, and logged, if the master data lacks it.
master::RowPtr<pmaster::Equipment> VisitorOfLineup(uint32_t lineupId);

}  // namespace home
