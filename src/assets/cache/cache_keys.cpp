/*
 * Builds the text keys under which content is cached, and the space that a monster's model takes.
 * The prefixes keep equal ids of different kinds apart.
 */
#include "assets/cache/cache_keys.h"

#include <algorithm>
#include <array>

#include "app/collections/keys.h"
#include "engine/errors.h"
#include "engine/text/format.h"

namespace assets {

using app::Pack;
using engine::Format;

std::string AvatarCacheKey(AvatarParts avatar) {
  // Sorts the function's own copy, so that the same equipment in another order gives the same key:
  // (7, 1), (3, 2) becomes "3_2.7_1". Entries with equal ids keep their given order.
  std::ranges::stable_sort(avatar.artifacts, {}, &std::pair<uint32_t, uint32_t>::first);
  std::string artifacts;
  for (const auto& [id, color] : avatar.artifacts)
    artifacts += Format("{0}{1}_{2}", artifacts.empty() ? "" : ".", id, color);
  return Format("avatar.{0}.{1}.{2}.{3}.{4}.{5}", avatar.jobId, avatar.gender,
                Pack::ToULong(avatar.hair, avatar.hairColor, avatar.gender), Pack::ToULong(avatar.gender, avatar.face),
                avatar.skin, artifacts);
}

std::string AvatarIconCacheKey(uint32_t iconId) { return "avatar." + std::to_string(iconId); }
std::string MonsterCacheKey(uint32_t modelId) { return "monster." + std::to_string(modelId); }
std::string NpcCacheKey(uint32_t modelId) { return "npc." + std::to_string(modelId); }
std::string StageMapCacheKey(uint32_t mapId) { return "map." + std::to_string(mapId); }
std::string AdvIconCacheKey(uint32_t pictureId) { return "adv." + std::to_string(pictureId); }
std::string BaseStateCacheKey(uint32_t modelId) { return std::to_string(modelId); }

int GetCapacitySize(uint32_t monsterSize) {
  constexpr std::array sizes{9, 9, 10, 31, 64};
  // Sizes count from 1: size 3 takes 10 units, while 0 and 6 throw. The check must precede the
  // subtraction, as 0 would wrap around.
  if (monsterSize >= 1 && monsterSize <= sizes.size()) return sizes[monsterSize - 1];
  throw engine::ArgumentOutOfRange("Monster size not defined", "monsterSize");
}

}  // namespace assets
