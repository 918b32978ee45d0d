// The badge on the main menu's dungeon entry: some content invites the player to play.

#pragma once

#include "engine/rx/observable.h"

namespace dungeons {

struct DungeonStoryBadge {
  // The story isn't started, or its next stage can be entered.
  static bool IsShowBadge();
};

struct DungeonBadge {
  static bool HasBadge();
  // The value now, then its changes: with progress, tries, job levels, the VIP rank and each new hour.
  static rx::Observable<bool> ObserveBadge();
};

}  // namespace dungeons
