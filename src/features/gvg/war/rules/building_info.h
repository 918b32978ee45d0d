// The stats of one category of facility, from its master row.

#pragma once

#include <cstdint>

#include "features/gvg/war/rules/map/pos.h"

namespace pmaster {
class GvgBuilding;
}

namespace gvg {

struct BuildingInfo {
  int maxHp = 0;
  int recoverSpeed = 0;
  int invincibleTime = 0;  // seconds
  int productivity = 0;
  Pos viewOffset;
  int viewLength = 0;  // cells
};

BuildingInfo GetBuildingInfo(const pmaster::GvgBuilding& building, double marketBonus);

// Only the wave's first monster counts.
uint32_t GetTotalMonsterHP(uint32_t waveId);

}  // namespace gvg
