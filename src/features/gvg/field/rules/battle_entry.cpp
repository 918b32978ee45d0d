#include "features/gvg/field/rules/battle_entry.h"

#include <algorithm>

#include "master/look_up.h"
#include "master/queries/guilds.h"
#include "master/queries/stages.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/gvg_building.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"

namespace gvg {
namespace {

using realtime::messages::GvgBattleType;
using realtime::messages::GvgEntryRequest;
using realtime::messages::GvgPlayer;
using realtime::messages::GvgTeam;

GvgTeam TeamRecord(const War& war, const Battle& battle, eTeam side) {
  const Team& team = war.TeamOf(side);
  const GuildInfo& guild = team.guildInfo;
  GvgTeam record{.teamNr = TeamNumber(side),
                 .isFortressDestroyed = team.IsFortressBonusTime(),
                 .shrineOccupancy = static_cast<uint8_t>(war.GetOcuupyCount(side, eMapObjType::Shrine)),
                 .guildId = guild.guildId,
                 .guildLevel = guild.level};
  record.withinVisibilityBuilding = std::ranges::any_of(war.facilities, [&](const auto& entry) {
    const Facility& facility = *entry.second;
    return facility.occupiedTeam == side &&
           PosUtil::Distance(battle.battleFieldPos, GetPosFromCellId(facility.cellId)) <= facility.GetSearchLength();
  });
  for (const auto& [id, level] : guild.facilityLvs) record.guildFacilities.push_back({id, level});
  return record;
}

GvgPlayer PlayerRecord(const Player& player) {
  GvgPlayer record{.playerId = player.playerId};
  for (const BasicStatus& line : player.deck.GetBasicStatuses()) {
    record.hpRates.push_back(line.hp.Rate());
    record.mpRates.push_back(line.mp.Rate());
  }
  return record;
}

uint32_t FindStage() {
  const auto stage = master::First(master::MasterRepository::Get<pmaster::Stage>(), [](const pmaster::Stage& each) {
    return master::GetContentType(each) == proto::ContentsType::Fortress;
  });
  return stage ? stage->id() : 0;
}

// Selects the battle's background: the contested building, or the ground.
uint8_t PlaceOf(const War& war, const Battle& battle) {
  constexpr uint32_t kDefaultBuildingCategory = 5;
  const auto type = battle.facility ? battle.facility->mapObjType : war.map[GetCellIdFromPos(battle.battleFieldPos)];
  const auto category = static_cast<uint32_t>(type);
  const bool hasMap = category != 0 && master::GvgMaster::FindBattleMapByPk(war.gvgBattleFieldId, category) != nullptr;
  return static_cast<uint8_t>(hasMap ? category : kDefaultBuildingCategory);
}

void SetDefenders(GvgEntryRequest& request, const War& war, const Facility& facility) {
  const bool isHeld = facility.occupiedTeam != eTeam::None;
  uint32_t level = 0;
  if (isHeld) {
    const GuildInfo& holder = war.TeamOf(facility.occupiedTeam).guildInfo;
    level = facility.mapObjType == eMapObjType::Fortress ? holder.ObeliscLv() : holder.CitadelLv();
  }
  const auto building = war.FindBuilding(facility.mapObjType, level);
  request.gvgBattleType = isHeld ? GvgBattleType::PvM_Defense : GvgBattleType::PvM_Neutral;
  request.gvgWaveId = isHeld ? building->defense_wave_id() : building->neutral_mob_wave_id();
  request.raidId = facility.raidId.value_or(0);
}

}  // namespace

BattleEntry MakeBattleEntry(const War& war, const Battle& battle, const std::vector<ConstPlayerPtr>& fighters) {
  BattleEntry entry;
  GvgEntryRequest& request = entry.request;
  request.stageId = FindStage();
  request.gvgBattleFieldId = war.gvgBattleFieldId;
  request.gvgBuildingCategory = PlaceOf(war, battle);
  request.teams = {TeamRecord(war, battle, eTeam::Red), TeamRecord(war, battle, eTeam::Blue)};
  for (const auto& fighter : fighters) request.players.push_back(PlayerRecord(*fighter));
  request.startBattleTime = war.warStartTime.ToString("HH:mm:ss");
  request.matchTime = war.gvgMatchTime;

  if (battle.facility) {
    SetDefenders(request, war, *battle.facility);
    if (request.gvgBattleType == GvgBattleType::PvM_Neutral)
      request.rankingEntryName = war.TeamOf(fighters[0]->team).guildInfo.name;
  } else if (battle.beast) {
    request.gvgBattleType = GvgBattleType::PvE;
    const auto info = std::ranges::find(war.beastInfos, battle.beast->beastId, &BeastInfo::id);
    if (info != war.beastInfos.end()) request.gvgWaveId = info->waveId;
  } else {
    request.gvgBattleType = GvgBattleType::PvP;
    const bool isForestalled = fighters.at(1)->skillType == eJobSkillType::FirstAttackCancel;
    request.firstAttackPlayeId = isForestalled ? 0 : fighters[0]->playerId;
    entry.option = {2, std::vector{fighters[0]->playerId, fighters[1]->playerId}};
  }
  return entry;
}

realtime::messages::GvgIntrudeRequest MakeIntrusion(const War& war, const Battle& battle, const Player& player) {
  return {TeamRecord(war, battle, player.team), PlayerRecord(player)};
}

}  // namespace gvg
