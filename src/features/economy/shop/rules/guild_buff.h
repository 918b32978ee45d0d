// A buff that a guild's shop sells for a time. The guild raises its level with star sand, as far as its market allows.

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/values/time_span.h"
#include "master/master_data.h"

namespace pmaster {
class SpecialItemConfig;
}

namespace economy {

class ShopItem;

struct GuildBuff {
  // Why the level can't be raised.
  enum class LockStatus { None, NotEnoughtStar, MaxLevelCurrently, MaxLevel };

  explicit GuildBuff(const ShopItem& item);

  uint32_t LevelUpPrice() const;  // in star sand
  LockStatus Lock(uint64_t heldStars) const;

  uint32_t level = 1;
  uint32_t levelCount;
  uint32_t maxLevel = 0;         // the highest level that exists
  uint32_t currentMaxLevel = 0;  // the highest level that the guild's market allows
  const pmaster::SpecialItemConfig* current = nullptr;
  const pmaster::SpecialItemConfig* next = nullptr;
};

std::string NameWithLevel(const ShopItem& buff);                // "Warm hearth Lv 2"
std::string EffectOf(const pmaster::SpecialItemConfig* level);  // "-" without one

// How long the player's own purchase still runs; zero if it doesn't.
engine::TimeSpan RemainingBuffTime(const ShopItem& item);

// The buffs that the item for all buffs starts: those that are unlocked and don't run yet. Its price is the sum of
// theirs.
std::vector<std::shared_ptr<const ShopItem>> IdleBuffs(const ShopItem& allBuffs);
uint32_t IdleBuffsPrice(const ShopItem& allBuffs);

}  // namespace economy
