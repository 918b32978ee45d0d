// A fever that the player can lengthen a few times a day, for orbs or by watching an advertisement. The mode supplies
// the fever's remaining time and the request.

#pragma once

#include "engine/task/task.h"
#include "features/economy/passes/rules/advertisement.h"

namespace dungeons {

class DungeonFeverExtension {
 public:
  struct Terms {
    int32_t seconds;   // added by one extension
    int32_t maxCount;  // in a game day
    int32_t baseCost;  // red orbs
    proto::AdvertisingType::Enum advertisement;
  };

  explicit DungeonFeverExtension(const Terms& terms) : terms(terms) {}
  virtual ~DungeonFeverExtension() = default;

  virtual int32_t RemainTimeSeconds() const = 0;
  virtual engine::Task<> ExtensionFever(bool isForAd) = 0;
  virtual int32_t ExtensionAddMinutes() const { return terms.seconds / 60; }

  uint32_t CurrentExtensionCount() const;
  uint32_t CalcRequirement(uint32_t count) const;  // doubles with every second extension
  uint32_t OrbsRequirement() const { return CalcRequirement(CurrentExtensionCount()); }
  bool IsExtendableCount() const { return std::cmp_less(CurrentExtensionCount(), terms.maxCount); }
  bool IsExtendableTime() const;  // not once the fever runs into the next game day
  economy::Advertisement Advertisement() const;

 private:
  Terms terms;
};

}  // namespace dungeons
