// What a battle's end needs of the co-op party. Outside a party room nothing happens.

#pragma once

#include <cstdint>

#include "engine/task/task.h"

namespace battle {

struct BattleParty {
  static bool IsInRoom();
  static engine::Task<> TryLeaveAsync();
  static void SetStage(uint32_t stageId);  // of the party room; only its leader does
  static void GoToHeroLobby(uint32_t stageId);
};

}  // namespace battle
