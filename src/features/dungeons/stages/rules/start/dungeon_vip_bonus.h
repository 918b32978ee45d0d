// The free tries that a VIP rank adds in the towers and the arena.

#pragma once

#include "features/dungeons/stages/rules/dungeon_type.h"

namespace dungeons {

struct DungeonVipBonus {
  static uint32_t GetBonus(DungeonType type, uint32_t vipRank);
};

}  // namespace dungeons
