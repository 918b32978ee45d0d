// Keys for cached content, and the capacity that models need.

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
  // Additional equipment with its id and colour; the order doesn't matter.
  std::vector<std::pair<uint32_t, uint32_t>> artifacts = {};
};
std::string AvatarCacheKey(AvatarParts avatar);

std::string AvatarIconCacheKey(uint32_t iconId);
std::string MonsterCacheKey(uint32_t modelId);
std::string NpcCacheKey(uint32_t modelId);
std::string StageMapCacheKey(uint32_t mapId);
std::string AdvIconCacheKey(uint32_t pictureId);

// The motions of characters with a weapon, or of one model. The motions of a skill use the name of their state as key.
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

// Returns the capacity for a monster's model from the size in its table. NPCs count like size 4.
int GetCapacitySize(uint32_t monsterSize);
inline constexpr int NpcCapacitySize = 31;

}  // namespace assets
