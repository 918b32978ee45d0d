// A facility on the field: a fortress, sanctuary, resource building, construction or broken wall.

#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/checked.h"
#include "engine/values/date_time.h"
#include "features/gvg/war/rules/constants.h"
#include "features/gvg/war/rules/map/pos.h"

namespace gvg {

class Battle;
class War;
struct BuildingInfo;

// The parameters of War::AddFacility. The defaults are those of a new construction.
struct FacilitySetup {
  int32_t facilityId = 0;
  int32_t cellId = 0;
  eMapObjType type{};
  eTeam team{};
  int32_t rotate = 0;
  int32_t hp = -1;            // negative is full HP
  double invincibleSec = -1;  // negative is the default of its category
  int32_t revive = 0;
  int32_t artilleryShooter = kArtilleryShooterNone;
  int32_t autoShootingCounter = 0;
  double shrineResetSec = 0;
  std::vector<int32_t> battleIds;
};

class Facility {
 public:
  // Don't use it after its war is destroyed.
  Facility(const War& war, const FacilitySetup& setup, const BuildingInfo& stats);
  // Returns the parameters to create it again, with times as seconds from now.
  FacilitySetup ToSetup() const;

  // Sanctuaries and broken walls can't be attacked. A broken wall keeps its maxHp.
  bool HasHp() const { return maxHp > 0 && mapObjType != eMapObjType::BrokenWall; }
  double RemainInvincibleSeconds() const;
  bool IsInvincible() const { return RemainInvincibleSeconds() > 0; }
  double RemainShrineResetSeconds() const;
  bool IsShrineResetRemain() const { return RemainShrineResetSeconds() > 0; }

  // The view radius in position units.
  int GetSearchLength() const { return Wrapped(int64_t{viewLength} * kCellSize / 2); }
  bool Search(const Battle& battle) const;
  // Returns the ids of all battles in view.
  std::vector<int32_t> Search() const;

  // Decides on the server whether an artillery fires now. Cancels the reservation if its battle has ended.
  bool AutoShooting();
  // Restores full HP and starts a period of invincibility.
  void Renew(const BuildingInfo& stats);

  const int facilityId;
  const int cellId;
  std::string name;
  eMapObjType mapObjType;
  eTeam occupiedTeam;
  int rotate;
  int viewLength;  // in cells
  Pos viewCenter;
  int maxHp, hp;
  int reviveCount;  // remaining lives of a fortress
  engine::DateTime invincibleEnd;
  bool isInvincibleNotified;
  engine::DateTime shrineResetRemainTime;  // when a held shrine becomes neutral again
  int autoShootingCounter;                 // frames since the artillery's last shot
  int artilleryShooter;
  int reservedShoot = -1;  // the id of the battle that the artillery will support
  std::vector<int32_t> battleIds;
  std::optional<uint32_t> raidId;

 private:
  const War& war;
};
using FacilityPtr = engine::CheckedShared<Facility>;
using ConstFacilityPtr = engine::CheckedShared<const Facility>;

}  // namespace gvg
