// The war's facilities and beasts: adding, conquering, removing.

#include <algorithm>

#include "features/gvg/war/rules/required.h"
#include "features/gvg/war/rules/war.h"
#include "master/look_up.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/gvg_building.pb.h"

namespace gvg {

// Keeps the war's facilities and beasts in step with what depends on them: wall cells in the map,
// baseKeys, the teams' materials and the beasts' cooldowns. BeatFacility chooses between Occupy,
// RemoveFacility and Revive by the kind of facility. Dismantle and the building of a wall over
// another facility also go through RemoveFacility, so its callbacks run for them too. Stats come
// from the owning team, or from the building table if there is no team. Other methods derive a
// team's bonuses from guild levels and from players near a battle.
const FacilityPtr& War::GetFacility(int facilityId) { return Required(facilities, facilityId, "facility"); }
ConstFacilityPtr War::GetFacility(int facilityId) const { return Required(facilities, facilityId, "facility"); }

master::RowPtr<pmaster::GvgBuilding> War::FindBuilding(eMapObjType type, uint32_t level) const {
  return master::First<pmaster::GvgBuilding>(gvgBuildings, [=](const auto& row) {
    return row.gvg_building_category() == static_cast<uint32_t>(type) && row.lv() == level;
  });
}

FacilityPtr War::AddFacility(FacilitySetup setup) {
  BuildingInfo stats = kPlainBuilding;
  // The owner decides the stats. Broken walls and sanctuaries keep the plain ones. Other
  // facilities without a team use the level 0 row if there is one, and aren't invincible at first.
  // For a team's facility a negative invincibleSec selects the time in the stats, while 0 or more
  // is kept as given.
  if (setup.type == eMapObjType::BrokenWall || setup.type == eMapObjType::Sanctuary) {
    setup.invincibleSec = -1;
  } else if (setup.team == eTeam::None) {
    if (const auto row = FindBuilding(setup.type, 0)) stats = GetBuildingInfo(*row, 1);
    setup.invincibleSec = 0;
  } else {
    stats = TeamOf(setup.team).GetBuildingInfo(setup.type);
    if (setup.invincibleSec < 0) setup.invincibleSec = stats.invincibleTime;
  }
  const FacilityPtr facility = std::make_shared<Facility>(*this, setup, stats);

  if (setup.type == eMapObjType::Wall) {
    const auto broken =
        std::ranges::find(facilities, setup.cellId, [](const auto& entry) { return entry.second->cellId; });
    // The old facility goes before BuildWall marks the cell, because removing an intact wall also
    // clears it from the map. A broken wall is erased completely.
    if (broken != facilities.end()) RemoveFacility(broken->first);
    map.BuildWall(setup.cellId, setup.team, setup.rotate);
  }
  // The result is true only for a new id, so replacing a facility under its old id doesn't list
  // that id twice in baseKeys.
  if (facilities.insert_or_assign(setup.facilityId, facility).second) baseKeys.push_back(setup.facilityId);
  return facility;
}

void War::RemoveFacility(int facilityId) {
  if (!facilities.contains(facilityId)) return;
  const FacilityPtr facility = GetFacility(facilityId);
  const bool isWall = facility->mapObjType == eMapObjType::Wall;
  // The map needs the rotation the wall was built with, so this comes before the rotation is
  // changed below.
  if (isWall) map.RemoveWall(facility->cellId, facility->rotate);
  if (onBeforeRemoveFacilities) onBeforeRemoveFacilities(facilityId);

  if (isWall) {
    // A wall keeps its entry and id as a broken wall without a team, until AddFacility builds on
    // the cell again. The first callback still sees the intact wall, the second one the broken
    // wall.
    facility->mapObjType = eMapObjType::BrokenWall;
    // Takes back the half turn that blue walls get in InitialFacility: 270 becomes 90, and 0
    // becomes -180, because % keeps the sign.
    if (facility->occupiedTeam == eTeam::Blue) facility->rotate = Wrapped((int64_t{facility->rotate} - 180) % 360);
    facility->occupiedTeam = eTeam::None;
  } else {
    facilities.erase(facilityId);
    std::erase(baseKeys, facilityId);
  }
  if (onAfterRemoveFacilities) onAfterRemoveFacilities();
}

void War::Dismantle(int facilityId) {
  const Facility& facility = *GetFacility(facilityId);
  // Materials are returned first, because RemoveFacility takes the team and type from a wall and
  // may destroy any other facility.
  TeamOf(facility.occupiedTeam).ReturnMaterials(facility.mapObjType);
  RemoveFacility(facilityId);
}

eMapObjResult War::BeatFacility(int facilityId, eTeam winner) {
  Facility& facility = *GetFacility(facilityId);
  facility.raidId.reset();
  if (IsNeutralFacility(facility.mapObjType)) {
    Occupy(facility, winner);
    return eMapObjResult::Occupy;
  }
  if (IsConstruction(facility.mapObjType)) {
    RemoveFacility(facilityId);
    return eMapObjResult::DestroyFacility;
  }
  if (facility.mapObjType != eMapObjType::Fortress) return eMapObjResult::None;

  // With 2 revives left, the count drops to 1 and the fortress is renewed. With 1 left it reaches
  // 0, and the war is over.
  AddWrapping(facility.reviveCount, -1);
  if (facility.reviveCount > 0) {
    Revive(facility);
    return eMapObjResult::ReviveFortress;
  }
  state = eWarState::WarIsOver;
  return eMapObjResult::WarIsOver;
}

void War::Revive(Facility& fortress) {
  Team& holder = TeamOf(fortress.occupiedTeam);
  fortress.Renew(holder.GetBuildingInfo(fortress.mapObjType));
  holder.fortressBuffEndTime = Now().AddSeconds(gvgBattleFieldContents->fortress_boost_time());
  holder.endedFortressBonus = true;
}

// If several battles are fought for a facility, only the first to end conquers it.
void War::Occupy(Facility& facility, eTeam team) {
  if (facility.battleIds.empty()) return;
  const Team& holder = TeamOf(team);
  const BuildingInfo& stats = holder.GetBuildingInfo(facility.mapObjType);
  facility.occupiedTeam = team;
  facility.Renew(stats);
  facility.battleIds.clear();

  // The old reset time is dropped for each neutral type, and only a shrine with a row for the
  // holder's citadel level gets a new one. It counts from the end of invincibility: if that is
  // 12:00:00 and reset_time is 600, the result is 12:10:00.
  facility.shrineResetRemainTime = {};
  if (facility.mapObjType != eMapObjType::Shrine) return;
  if (const auto row = FindBuilding(eMapObjType::Shrine, holder.guildInfo.CitadelLv())) {
    facility.shrineResetRemainTime = facility.invincibleEnd.AddSeconds(row->reset_time());
  }
}

int War::GetOcuupyCount(eTeam team, eMapObjType type) const {
  if (!IsNeutralFacility(type)) return 0;
  return static_cast<int>(std::ranges::count_if(facilities, [=](const auto& entry) {
    return entry.second->occupiedTeam == team && entry.second->mapObjType == type;
  }));
}

std::string War::GetOcuupyCountWithColor(eTeam team, eMapObjType type) const {
  return engine::Format("<color={0}>{1}</color>", team == eTeam::Red ? kChatRedColor : kChatBlueColor,
                        GetOcuupyCount(team, type));
}

master::RowPtr<pmaster::GvgFacilityBonusArtillery> War::GetArtillery(eTeam team) const {
  return master::FirstWith<&pmaster::GvgFacilityBonusArtillery::lv>(TeamOf(team).guildInfo.MagicAcademyLv());
}

uint32_t War::GetMinstrelBonus(eTeam team, Pos battleFieldPos) const {
  // The first matching player in slot order supplies the bonus, so several of them don't add up. A
  // player exactly at their view length is out of range.
  for (const auto& player : players) {
    if (!player || player->team != team || player->skillType != eJobSkillType::SupportUp) continue;
    if (PosUtil::Distance(battleFieldPos, player->nowPos) < player->CurrentViewLength()) {
      return engine::TruncateTo<uint32_t>(player->skillValue);
    }
  }
  return 0;
}

uint32_t War::GetArtillerySkillId(eTeam team, Pos battleFieldPos) const {
  const Team& side = TeamOf(team);
  // The bonus can't lead past the highest level in the map: level 5 with a bonus of 2 and a
  // highest level of 6 gives 6.
  const uint32_t level = side.guildInfo.MagicAcademyLv() + GetMinstrelBonus(team, battleFieldPos);
  const uint32_t highest = side.artillerySkillIds.empty() ? 0 : side.artillerySkillIds.rbegin()->first;
  return Required(side.artillerySkillIds, std::min(level, highest), "artillery skill of level");
}

BeastPtr War::AddBeast(int beastId, int cellId, int hp, eBeastType type) {
  const BeastPtr beast =
      std::make_shared<Beast>(Beast{.beastId = beastId, .cellId = cellId, .type = type, .maxHp = hp, .hp = hp});
  beasts[beastId] = beast;
  return beast;
}

void War::KilledBeast(int beastId, eTeam winner) {
  if (!beasts.contains(beastId)) return;
  const auto info = std::ranges::find(beastInfos, beastId, &BeastInfo::id);
  if (info == beastInfos.end()) throw engine::KeyNotFound(engine::Format("The beast {0} has no spawn row.", beastId));
  // The cooldown restarts before the drop is examined, so it also restarts for a beast that stays
  // on the field.
  info->remainCoolTime = info->coolTime;

  BuildingMaterial drop;
  switch (info->dropItem) {
    case eDropItem::MaterialA:
      drop.materialA = info->dropNum;
      break;
    case eDropItem::MaterialB:
      drop.materialB = info->dropNum;
      break;
    case eDropItem::MaterialC:
      drop.materialC = info->dropNum;
      break;
    default:
      return;  // the beast stays on the field, as on the server
  }
  TeamOf(winner).holdingMaterials.Return(drop);
  beasts.erase(beastId);
}

}  // namespace gvg
