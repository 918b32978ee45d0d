// One side of a war: its guild, materials, score and pins, and the bonuses of its castle's levels.

#pragma once

#include <array>
#include <map>

#include "engine/values/date_time.h"
#include "features/gvg/war/rules/building_info.h"
#include "features/gvg/war/rules/building_material.h"
#include "features/gvg/war/rules/guild_info.h"
#include "features/gvg/war/rules/pin_data.h"
#include "features/gvg/war/rules/player/recoverer.h"
#include "master/master_data.h"

namespace pmaster {
class GvgCheering;
class GvgFacilityBonusTemple;
}  // namespace pmaster

namespace gvg {

class War;

class Team {
 public:
  // The war's master data must be loaded.
  Team(const War& war, GuildInfo guild);

  // Return false for types that can't be constructed. UseMaterials doesn't check whether there are enough.
  bool HasEnoughMaterials(eMapObjType type) const;
  bool UseMaterials(eMapObjType type);
  void ReturnMaterials(eMapObjType type);
  const BuildingInfo& GetBuildingInfo(eMapObjType type) const;

  // True for a while after the side's fortress was revived. Updated once a second.
  bool IsFortressBonusTime() const;
  int GetViewLengthBuff() const;
  int GetMoveSpeedBuff() const;

  void GainBattleScore_Construction(eMapObjType type);
  void GainBattleScore_Dismantle(eMapObjType type);

  const GuildInfo guildInfo;
  BuildingMaterial holdingMaterials;
  int battleScore;
  engine::DateTime fortressBuffEndTime;
  bool endedFortressBonus = false;
  std::array<PinData, 4> mapPinPos{{{0}, {1}, {2}, {3}}};

  // ---- by the guild's levels
  std::map<eMapObjType, BuildingMaterial> requiredMaterial, returnMaterial;
  std::map<eMapObjType, BuildingInfo> buildingInfos;
  std::map<uint32_t, uint32_t> artillerySkillIds;  // by the artillery's level
  Recoverer recoverer;
  master::RowPtr<pmaster::GvgFacilityBonusTemple> respawnPenaltyCut;
  master::Rows<pmaster::GvgCheering> gvgCheerings;
  // Bonuses by target parameter.
  std::map<uint32_t, uint32_t> gvgFortressBoostBonus, gvgBaseBonus, gvgBuildingVisibilityBonus;

 private:
  void LoadBuildings();
  void LoadBonuses();

  const War& war;
  mutable int lastCheckedFrame = -kFrameRate;
  mutable bool isFortressBonusTime = false;
};

}  // namespace gvg
