// Tells whether the player may continue after a defeat, and the price: a free continue of the day, or orbs.

#pragma once

#include <algorithm>
#include <cstdint>

#include "engine/values/date_time.h"

namespace puser {
class Vip;
}

namespace battle {

struct StageData;

// The number of continues in this battle.
struct ContinueCount {
  uint32_t limit = 0;  // 0: unlimited
  int32_t count = 0;

  bool IsLimit() const { return limit != 0; }
  int64_t Remain() const { return std::max<int64_t>(0, int64_t{limit} - count); }
  bool CanContinue() const { return !IsLimit() || Remain() > 0; }
};

// Returns the remaining free continues of the day, which depend on the VIP rank.
int64_t FreeContinuesLeft(const puser::Vip& player, engine::DateTime now);

// Each function reads the current user data.
class ContinueModel {
 public:
  ContinueModel(const StageData& stage, uint32_t price);

  bool ShowContinue() const { return isOffered; }
  bool CanContinue() const { return isOffered && count.CanContinue() && (CanUseFree() || CanConsumable()); }
  const ContinueCount& Count() const { return count; }

  int64_t FreeRemain() const;  // the remaining free continues of today
  bool CanUseFree() const { return FreeRemain() > 0; }
  uint32_t ContinuePrice() const { return price; }
  uint64_t Orbs() const;  // red and blue orbs
  bool CanConsumable() const { return Orbs() >= price; }

  void Consume();  // throws InvalidOperation if no continue is left in this battle
  void SetCount(int32_t used) { count.count = used; }

 private:
  bool isOffered;
  uint32_t price;
  ContinueCount count;
};

}  // namespace battle
