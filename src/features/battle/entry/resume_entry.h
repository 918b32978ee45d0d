// What a login finds left over: a battle that the player was cut off from, or one that the server played for them.

#pragma once

#include "engine/task/task.h"
#include "features/battle/entry/room/entry_events.h"

namespace puser {
class BackgroundBattle;
}

namespace battle {

struct ResumeEntryInteractor {
  // Rejoins the room and asks the player. Null when the battle is over or was given up. If the connection fails after
  // the player's answer, a dialog restarts the client.
  static engine::Task<BattleArgsPtr> Resume(std::string roomId);
};

struct BackgroundQuitInteractor {
  static engine::Task<> TryQuitAsync(puser::BackgroundBattle battle);  // unless it is closed
};

}  // namespace battle
