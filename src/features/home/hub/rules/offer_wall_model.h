// Offer walls are the game's own advertisements on arrival at the hub. The client chooses them, and keeps on the device
// what it has shown and what the player has hidden.

#pragma once

#include <vector>

#include "app/save_data/key_value_storage.h"
#include "engine/values/date_time.h"

namespace pmaster {
class OfferWall;
}

namespace home {

class OfferWallModel {
 public:
  // Loads the records and chooses the walls. The first arrival after the start ignores today's count.
  OfferWallModel(bool joinedGuild, bool ignoreTodayShowCount);

  const std::vector<const pmaster::OfferWall*>& OfferWallList() const { return walls; }  // in the order of showing

  void RecordDisplay(const pmaster::OfferWall& wall, bool hideToday);
  // Without the records of walls whose period is over.
  void Save();

 private:
  using Times = app::KeyValueStorage::Table;  // in Unix seconds

  bool IsDue(const pmaster::OfferWall& wall, engine::DateTime now) const;
  bool IsCheckCondition(const pmaster::OfferWall& wall, uint32_t type, uint32_t value) const;

  bool joinedGuild;
  Times displayed, hiddenUntil;  // by wall
  Times history;                 // of today's displays, numbered from 0
  std::vector<const pmaster::OfferWall*> walls;
};

}  // namespace home
