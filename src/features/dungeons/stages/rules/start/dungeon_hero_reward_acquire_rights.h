// How often the player may still take the rewards of an area's hero battles: once a game day for free, and as often as
// bought. The counts are read from the stored data when asked.

#pragma once

#include <cstdint>
#include <string>

#include "engine/checked.h"

namespace app {
class StoredContext;
}
namespace puser {
class ContentsHero;
}

namespace dungeons {

class DungeonHeroRewardAcquireRights {
 public:
  DungeonHeroRewardAcquireRights(const app::StoredContext& stored, uint32_t areaId) : stored(&stored), areaId(areaId) {}

  uint32_t AreaId() const { return areaId; }

  uint32_t CurrentFreeCount() const;  // 0 or 1
  uint32_t CurrentPaidCount() const;
  uint32_t CurrentCount() const { return CurrentFreeCount() + CurrentPaidCount(); }
  bool CanAcquireRewards() const { return CurrentCount() != 0; }
  std::string CountText() const;

  // ---- buying one
  uint32_t MaxPurchasableCount() const;  // on a game day; each has a price of its own
  uint32_t PurchasedCount() const;       // today
  uint32_t CurrentPurchasableCount() const;
  bool CanChargeable() const { return CurrentPurchasableCount() != 0; }
  uint32_t ChargeCost() const;  // red orbs for the next one; ArgumentError if it has no price

 private:
  const puser::ContentsHero& Record() const;  // all zero for an area without one

  const app::StoredContext* stored;
  uint32_t areaId;
};

}  // namespace dungeons
