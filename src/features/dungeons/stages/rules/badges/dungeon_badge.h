// The badge on the main menu's dungeon entry. It shows while any dungeon content has a badge.

#pragma once

#include "engine/rx/observable.h"

namespace dungeons {

struct DungeonStoryBadge {
  // Whether the story isn't started yet, or its next stage can be entered.
  static bool IsShowBadge();
};

struct DungeonBadge {
  static bool HasBadge();
  // Emits the value now, then its changes: by progress, tries, job levels, the VIP rank and each new hour.
  static rx::Observable<bool> ObserveBadge();
};

}  // namespace dungeons
