// A fortress, sanctuary, resource building, construction or broken wall on the field.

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

// What War::AddFacility needs. The defaults are those of a new construction.
struct FacilitySetup {
  int32_t facilityId = 0;
  int32_t cellId = 0;
  eMapObjType type{};
  eTeam team{};
  int32_t rotate = 0;
  int32_t hp = -1;            // negative: full
  double invincibleSec = -1;  // negative: its category's time
  int32_t revive = 0;
  int32_t artilleryShooter = kArtilleryShooterNone;
  int32_t autoShootingCounter = 0;
  double shrineResetSec = 0;
  std::vector<int32_t> battleIds;
};

class Facility {
 public:
  // Must not be used after its war is destroyed.
  Facility(const War& war, const FacilitySetup& setup, const BuildingInfo& stats);
  // What adds it again, with its times as seconds from now.
  FacilitySetup ToSetup() const;

  // Sanctuaries and broken walls can't be fought for; a wall keeps its maxHp when it breaks.
  bool HasHp() const { return maxHp > 0 && mapObjType != eMapObjType::BrokenWall; }
  double RemainInvincibleSeconds() const;
  bool IsInvincible() const { return RemainInvincibleSeconds() > 0; }
  double RemainShrineResetSeconds() const;
  bool IsShrineResetRemain() const { return RemainShrineResetSeconds() > 0; }

  // Its view radius, in position units.
  int GetSearchLength() const { return Wrapped(int64_t{viewLength} * kCellSize / 2); }
  bool Search(const Battle& battle) const;
  // The ids of the war's battles in its view.
  std::vector<int32_t> Search() const;

  // The server's decision whether an artillery fires now. Drops a reservation whose battle has ended.
  bool AutoShooting();
  // Full HP and a period of invincibility.
  void Renew(const BuildingInfo& stats);

  const int facilityId;
  const int cellId;
  std::string name;
  eMapObjType mapObjType;
  eTeam occupiedTeam;
  int rotate;
  int viewLength;  // cells
  Pos viewCenter;
  int maxHp, hp;
  int reviveCount;  // a fortress's lives
  engine::DateTime invincibleEnd;
  bool isInvincibleNotified;
  engine::DateTime shrineResetRemainTime;  // when a held shrine becomes neutral again
  int autoShootingCounter;                 // frames since an artillery's last shot
  int artilleryShooter;
  int reservedShoot = -1;  // a battle's id
  std::vector<int32_t> battleIds;
  std::optional<uint32_t> raidId;

 private:
  const War& war;
};
using FacilityPtr = engine::CheckedShared<Facility>;
using ConstFacilityPtr = engine::CheckedShared<const Facility>;

}  // namespace gvg
