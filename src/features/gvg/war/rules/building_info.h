// The stats of one category of facility, from its master row.

#pragma once

#include <cstdint>

#include "features/gvg/war/rules/enums.h"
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
  int viewLength = 0;  // in cells
};

// For facilities that can't be attacked, and buildings that the master data lacks.
inline constexpr BuildingInfo kPlainBuilding{.maxHp = -1, .viewLength = 15};

BuildingInfo GetBuildingInfo(const pmaster::GvgBuilding& building, double marketBonus);

// Returns 0, which is no category, for buildings that this client doesn't know.
eMapObjType CategoryOf(const pmaster::GvgBuilding& building);

// Counts only the wave's first monster.
uint32_t GetTotalMonsterHP(uint32_t waveId);

}  // namespace gvg
