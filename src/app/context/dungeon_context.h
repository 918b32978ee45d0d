// What the dungeon screens remember and tell each other while the client runs.

#pragma once

#include <map>
#include <optional>

#include "app/singleton.h"
#include "engine/rx/subject.h"

namespace app {

class DungeonContext : public Singleton<DungeonContext> {
 public:
  // The stage of a tower area that was entered last.
  void TowerLastEntried(uint32_t area, uint32_t stage) { towerLastEntryStage[area] = stage; }
  std::optional<uint32_t> TryGetTowerLastEntryStage(uint32_t area) const;

  // Asks the screen that shows a stage which one it is, to search a party for it. None when no such screen is open.
  std::optional<uint32_t> TryGetStageIdForSearchParty();
  // The screen answers at once with SetStageIdForSearchParty().
  rx::Observable<rx::Unit> ObserveOpenPartyMenuDialog() const { return openPartyMenuDialog; }
  void SetStageIdForSearchParty(uint32_t stage) { stageIdForSearchParty = stage; }

 private:
  std::map<uint32_t, uint32_t> towerLastEntryStage;
  rx::Subject<rx::Unit> openPartyMenuDialog;
  uint32_t stageIdForSearchParty = 0;
};

}  // namespace app
