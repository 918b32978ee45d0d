// VIP ranks: the points that the server awards raise the rank, and each rank has privileges and a daily reward.

#pragma once

#include <string>
#include <vector>

#include "engine/rx/observable.h"
#include "engine/values/date_time.h"

namespace pmaster {
class Vip;
}
namespace puser {
class Vip;
}

namespace economy {

struct VipSystem {
  static puser::Vip Player();  // an empty record until the server has sent one
  static uint32_t GetMaxRank();
};

// The player's points between their rank and the next.
struct VipProgress {
  static VipProgress Of(const puser::Vip& player);
  bool isMaxRank;
  uint32_t missingPoints;
  float fill;
};

// One privilege at a rank and at the next, which is "-" at the highest.
struct VipPrivilege {
  std::string name, value, nextValue;
  bool changes;
};
std::vector<VipPrivilege> VipPrivilegesOf(const pmaster::Vip& rank, const pmaster::Vip* next);

struct VipBadge {
  // Whether the daily reward waits: the last one was received before the game day began.
  static bool IsReceiveDailyBadge(const std::string& receivedAt, engine::DateTime now);
  // Emits the state now, then each change. `clock` is the server's time.
  static rx::Observable<bool> ObserveBadge(const rx::Observable<engine::DateTime>& clock);
};

}  // namespace economy
