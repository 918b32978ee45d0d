// The keys under which loaded things are kept, and how much room models take.

#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/text/names.h"

namespace assets {

struct AvatarParts {
  uint32_t jobId = 0;
  uint8_t gender = 0;
  uint32_t hair = 0;
  uint16_t hairColor = 0;
  uint32_t face = 0;
  uint32_t skin = 0;
  // What is worn besides, by id and colour. Their order makes no difference.
  std::vector<std::pair<uint32_t, uint32_t>> artifacts = {};
};
std::string AvatarCacheKey(AvatarParts avatar);

std::string AvatarIconCacheKey(uint32_t iconId);
std::string MonsterCacheKey(uint32_t modelId);
std::string NpcCacheKey(uint32_t modelId);
std::string StageMapCacheKey(uint32_t mapId);
std::string AdvIconCacheKey(uint32_t pictureId);

// The motions of a weapon's bearers, or of one model. A skill's motions are kept under the name of their state.
template <class Weapon>
  requires std::is_enum_v<Weapon>
std::string BaseStateCacheKey(Weapon weapon) {
  return engine::EnumName(weapon);
}
std::string BaseStateCacheKey(uint32_t modelId);
template <class Weapon>
std::string BaseStateUniqueCacheKey(Weapon weapon, int number) {
  return "unique." + engine::EnumName(weapon) + "." + std::to_string(number);
}

// The room that a monster's model takes, by the size in its table; NPCs are as large as size 4.
int GetCapacitySize(uint32_t monsterSize);
inline constexpr int NpcCapacitySize = 31;

}  // namespace assets
