/*
 * Looks up dungeon and arena rows by area, difficulty or risk, or returns whole tables, without
 * checking any period, so a row found here does not show that its area is open.
 */
#include "master/queries/dungeons.h"

#include "master/look_up.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/guild.pb.h"

namespace master {

using namespace pmaster;

RowPtr<GuildDungeon> GuildDungeonMaster::FindByArea(uint32_t areaId, uint32_t difficulty) {
  return FirstWith<&GuildDungeon::area_id, &GuildDungeon::difficulty>(areaId, difficulty);
}

Rows<RiskDungeon> RiskDungeonMaster::FindAllRiskDungeon() { return MasterRepository::Get<RiskDungeon>(); }
Rows<RiskDungeon> RiskDungeonMaster::FindRiskDungeonByAreaId(uint32_t areaId) {
  return AllWith<&RiskDungeon::area_id>(areaId);
}
// The risk must match exactly: with rows for risks 1 and 3, asking for 2 selects neither.
RowPtr<RiskDungeon> RiskDungeonMaster::FindRiskDungeonByRisk(uint32_t areaId, uint32_t risk) {
  return FirstWith<&RiskDungeon::area_id, &RiskDungeon::risk>(areaId, risk);
}
Rows<RiskDungeonConfig> RiskDungeonMaster::FindAllRiskDungeonConfig() {
  return MasterRepository::Get<RiskDungeonConfig>();
}
// The configuration depends on the area alone, so all risks of an area share it.
RowPtr<RiskDungeonConfig> RiskDungeonMaster::FindRiskDungeonConfigByAreaId(uint32_t areaId) {
  return FirstWith<&RiskDungeonConfig::area_id>(areaId);
}

// Takes no area, so one row serves a difficulty everywhere.
RowPtr<EquipmentDungeonConfig> EquipmentDungeonConfigMaster::FindByDifficulty(uint32_t difficulty) {
  return FirstWith<&EquipmentDungeonConfig::difficulty>(difficulty);
}

Rows<ArenaPointReward> ArenaPointRewardMaster::GetAll() { return MasterRepository::Get<ArenaPointReward>(); }
Rows<ArenaRank> ArenaRankMaster::GetAll() { return MasterRepository::Get<ArenaRank>(); }

}  // namespace master
