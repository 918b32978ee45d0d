// Calls of the party service at the end of a battle. They do nothing outside a party room.

#pragma once

#include <cstdint>

#include "engine/task/task.h"

namespace battle {

struct BattleParty {
  static bool IsInRoom();
  static bool IsForRaid();  // the player leaves the party after this raid in any case
  static engine::Task<> TryLeaveAsync();
  static void SetStage(uint32_t stageId);  // does nothing unless the player is the leader
  static void GoToHeroLobby(uint32_t stageId);
};

}  // namespace battle
