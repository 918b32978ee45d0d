// Whether the player may continue, and how it is paid: with one of the day's free continues, else with orbs.

#pragma once

#include <algorithm>
#include <cstdint>

#include "engine/values/date_time.h"

namespace puser {
class Vip;
}

namespace battle {

struct StageData;

// Continues used in this battle.
struct ContinueCount {
  uint32_t limit = 0;  // 0: none
  int32_t count = 0;

  bool IsLimit() const { return limit != 0; }
  int64_t Remain() const { return std::max<int64_t>(0, int64_t{limit} - count); }
  bool CanContinue() const { return !IsLimit() || Remain() > 0; }
};

// Those that the player's VIP rank still grants today.
int64_t FreeContinuesLeft(const puser::Vip& player, engine::DateTime now);

// Reads the stored user data anew each time.
class ContinueModel {
 public:
  ContinueModel(const StageData& stage, uint32_t price);

  bool ShowContinue() const { return isOffered; }
  bool CanContinue() const { return isOffered && count.CanContinue() && (CanUseFree() || CanConsumable()); }
  const ContinueCount& Count() const { return count; }

  int64_t FreeRemain() const;  // today, by VIP rank
  bool CanUseFree() const { return FreeRemain() > 0; }
  uint32_t ContinuePrice() const { return price; }
  uint64_t Orbs() const;  // red and blue
  bool CanConsumable() const { return Orbs() >= price; }

  void Consume();  // an InvalidOperation when the stage allows no more
  void SetCount(int32_t used) { count.count = used; }

 private:
  bool isOffered;
  uint32_t price;
  ContinueCount count;
};

}  // namespace battle
