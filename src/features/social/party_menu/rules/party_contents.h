// The contents that parties can play besides the story, with their stages.

#pragma once

#include <vector>

#include "features/dungeons/stages/rules/dungeon_area.h"
#include "master/master_data.h"

namespace pmaster {
class Contents;
}

namespace social {

// The purpose for which a stage is selected.
enum class DungeonSelectMode { Search, AutoMatching, Lobby4, Lobby8 };

struct PartyContents {
  // The contents that are open now, sorted by type.
  static master::List<pmaster::Contents> All();
  static bool IsListedIn(DungeonSelectMode mode, const pmaster::Contents& contents);
  static std::vector<dungeons::AreaPtr> AreasOf(const pmaster::Contents& contents);

  // The maximum number of players for a stage; 0 is any stage.
  static int MaxPlayersFor(uint32_t stageId);
};

}  // namespace social
