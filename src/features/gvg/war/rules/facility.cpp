/*
 * Creates facilities from a setup plus the stats of their building, and turns them back into a
 * setup. A setup carries durations in seconds, while the object holds points in time, so both
 * directions convert with the war's clock. The searches and the artillery's decision read the
 * battles and stats of the war that the facility refers to, and they leave the war unchanged.
 */
#include "features/gvg/war/rules/facility.h"

#include <algorithm>

#include "features/gvg/war/rules/war.h"
#include "features/gvg/war/rules/war_texts.h"
#include "pmaster/gvg_building.pb.h"

namespace gvg {

// The initialisers read the parameter war. The member of the same name is declared last, so it is
// bound only after the others.
Facility::Facility(const War& war, const FacilitySetup& setup, const BuildingInfo& stats)
    : facilityId(setup.facilityId),
      cellId(setup.cellId),
      name(FacilityName(setup.type)),
      mapObjType(setup.type),
      occupiedTeam(setup.team),
      rotate(setup.rotate),
      viewLength(stats.viewLength),
      viewCenter(GetPosFromCellId(setup.cellId) + stats.viewOffset),
      maxHp(stats.maxHp),
      hp(setup.hp >= 0 ? setup.hp : stats.maxHp),
      reviveCount(setup.revive),
      invincibleEnd(war.Now().AddSeconds(setup.invincibleSec)),
      isInvincibleNotified(setup.invincibleSec <= 0),
      shrineResetRemainTime(setup.shrineResetSec > 0 ? war.Now().AddSeconds(setup.shrineResetSec) : engine::DateTime()),
      autoShootingCounter(setup.autoShootingCounter),
      artilleryShooter(setup.artilleryShooter),
      battleIds(setup.battleIds),
      war(war) {}

// The values are positional and have to follow the order of FacilitySetup; swapped neighbours of
// the same type would still compile. reservedShoot and raidId aren't part of a setup, so a
// facility created from it starts without them.
FacilitySetup Facility::ToSetup() const {
  return {facilityId,
          cellId,
          mapObjType,
          occupiedTeam,
          rotate,
          hp,
          RemainInvincibleSeconds(),
          reviveCount,
          artilleryShooter,
          autoShootingCounter,
          RemainShrineResetSeconds(),
          battleIds};
}

double Facility::RemainInvincibleSeconds() const { return std::max(0.0, (invincibleEnd - war.Now()).TotalSeconds()); }

double Facility::RemainShrineResetSeconds() const {
  return std::max(0.0, (shrineResetRemainTime - war.Now()).TotalSeconds());
}

bool Facility::Search(const Battle& battle) const {
  // A battle exactly on the radius is out of view. With a viewLength of 15 cells the radius is 15
  // * 10 / 2 = 75 units.
  return PosUtil::Distance(viewCenter, battle.battleFieldPos) < GetSearchLength();
}

std::vector<int32_t> Facility::Search() const {
  std::vector<int32_t> ids;
  for (const auto& [id, battle] : war.battles) {
    if (Search(*battle)) ids.push_back(id);
  }
  return ids;
}

bool Facility::AutoShooting() {
  if (mapObjType != eMapObjType::Artillery || !battleIds.empty()) return false;
  // The interval is in seconds and the counter in frames: 3 seconds are 150 frames. The product is
  // 64 bits wide so that a large interval can't overflow.
  if (autoShootingCounter < int64_t{war.GetArtillery(occupiedTeam)->interval_time()} * kFrameRate) return false;
  // Without a reservation it fires by itself only while no player operates it.
  if (reservedShoot == -1) return artilleryShooter == kArtilleryShooterNone;
  // The call still returns true here, so the caller can find reservedShoot at -1 afterwards.
  if (!war.battles.contains(reservedShoot)) reservedShoot = -1;
  return true;
}

void Facility::Renew(const BuildingInfo& stats) {
  hp = maxHp = stats.maxHp;
  invincibleEnd = war.Now().AddSeconds(stats.invincibleTime);
  isInvincibleNotified = false;
}

}  // namespace gvg
