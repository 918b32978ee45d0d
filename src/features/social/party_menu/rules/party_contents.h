// The contents that a party can play besides the story, and their stages.

#pragma once

#include <vector>

#include "features/dungeons/stages/rules/dungeon_area.h"
#include "master/master_data.h"

namespace pmaster {
class Contents;
}

namespace social {

// In which list a stage is picked.
enum class DungeonSelectMode { Search, AutoMatching, Lobby4, Lobby8 };

struct PartyContents {
  // Those that are open now, by their type.
  static master::List<pmaster::Contents> All();
  static bool IsListedIn(DungeonSelectMode mode, const pmaster::Contents& contents);
  static std::vector<dungeons::AreaPtr> AreasOf(const pmaster::Contents& contents);

  // How many players a party for that stage holds. 0 is any stage.
  static int MaxPlayersFor(uint32_t stageId);
};

}  // namespace social
