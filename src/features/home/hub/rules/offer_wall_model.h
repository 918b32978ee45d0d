// Chooses the offer walls: the game's own advertisements, which show when the player arrives at the hub. The device
// keeps records of the walls that were shown or hidden.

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
  // `ignoreTodayShowCount` is for the first arrival after the start, which ignores the daily limit.
  OfferWallModel(bool joinedGuild, bool ignoreTodayShowCount);

  const std::vector<const pmaster::OfferWall*>& OfferWallList() const { return walls; }  // in display order

  void RecordDisplay(const pmaster::OfferWall& wall, bool hideToday);
  // Drops the records of walls that have ended.
  void Save();

 private:
  using Times = app::KeyValueStorage::Table;  // times in Unix seconds

  bool IsDue(const pmaster::OfferWall& wall, engine::DateTime now) const;
  bool IsCheckCondition(const pmaster::OfferWall& wall, uint32_t type, uint32_t value) const;

  bool joinedGuild;
  Times displayed, hiddenUntil;  // times by wall
  Times history;                 // today's displays, numbered from 0
  std::vector<const pmaster::OfferWall*> walls;
};

}  // namespace home
