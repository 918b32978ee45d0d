// State that the dungeon screens share until the client ends.

#pragma once

#include <map>
#include <optional>

#include "app/singleton.h"
#include "engine/rx/subject.h"

namespace app {

class DungeonContext : public Singleton<DungeonContext> {
 public:
  // Remembers the stage of a tower area that the player entered last.
  void TowerLastEntried(uint32_t area, uint32_t stage) { towerLastEntryStage[area] = stage; }
  std::optional<uint32_t> TryGetTowerLastEntryStage(uint32_t area) const;

  // Asks the open screen for its selected stage, to search a party for it. None if no such screen is open.
  std::optional<uint32_t> TryGetStageIdForSearchParty();
  // Asks the open screen for its stage. The screen must call SetStageIdForSearchParty() at once, within its observer.
  rx::Observable<rx::Unit> ObserveOpenPartyMenuDialog() const { return openPartyMenuDialog; }
  void SetStageIdForSearchParty(uint32_t stage) { stageIdForSearchParty = stage; }

 private:
  std::map<uint32_t, uint32_t> towerLastEntryStage;
  rx::Subject<rx::Unit> openPartyMenuDialog;
  uint32_t stageIdForSearchParty = 0;
};

}  // namespace app
