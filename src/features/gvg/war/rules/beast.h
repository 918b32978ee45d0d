// Neutral monsters on the field. Both sides fight them for building materials.

#pragma once

#include "engine/checked.h"
#include "features/gvg/war/rules/constants.h"

namespace gvg {

struct Beast {
  int beastId = 0;
  int cellId = 0;
  eBeastType type{};
  int battleId = kNoneBattleId;
  int maxHp = 0, hp = 0;
};
using BeastPtr = engine::CheckedShared<Beast>;
using ConstBeastPtr = engine::CheckedShared<const Beast>;

// The spawn row of a beast. The server runs the schedule; its times are in seconds.
struct BeastInfo {
  int id = 0;
  int cellId = 0;
  uint32_t waveId = 0;
  eDropItem dropItem{};
  int dropNum = 0;
  int hp = 0;
  int delaySec = 0, coolTime = 0, remainCoolTime = 0, remainPop = 0;
};

}  // namespace gvg
