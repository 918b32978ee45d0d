// Handles unfinished battles at the login: one in which the client was disconnected, or a background run on the server.

#pragma once

#include "engine/task/task.h"
#include "features/battle/entry/room/entry_events.h"

namespace puser {
class BackgroundBattle;
}

namespace battle {

struct ResumeEntryInteractor {
  // Rejoins the room and asks the player whether to continue. Returns null if the battle is over or the player gives
  // up. If the connection fails after the answer, a dialog restarts the client.
  static engine::Task<BattleArgsPtr> Resume(std::string roomId);
};

struct BackgroundQuitInteractor {
  static engine::Task<> TryQuitAsync(puser::BackgroundBattle battle);  // does nothing if the run is closed already
};

}  // namespace battle
