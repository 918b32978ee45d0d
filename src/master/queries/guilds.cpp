/*
 * Reads the guild, gve and gvg tables. Functions without a key return a whole table, while the
 * others match rows on one or two columns. The open gve and the practice schedule also depend on
 * the current time, so their results can change between calls.
 */
#include "master/queries/guilds.h"

#include "master/look_up.h"
#include "pmaster/guild.pb.h"
#include "pmaster/gvg.pb.h"

namespace master {

using namespace pmaster;

Rows<GuildFacility> GuildFacilityMaster::All() { return MasterRepository::Get<GuildFacility>(); }
Rows<GuildFacilityLv> GuildFacilityLvMaster::FindAll() { return MasterRepository::Get<GuildFacilityLv>(); }
Rows<GuildFacilityLv> GuildFacilityLvMaster::FindById(uint32_t id) {
  return AllWith<&GuildFacilityLv::guild_facility_id>(id);
}
Rows<GuildHistory> GuildHistoryMaster::FindAll() { return MasterRepository::Get<GuildHistory>(); }
Rows<GuildLoginReward> GuildLoginRewardMaster::FindAll() { return MasterRepository::Get<GuildLoginReward>(); }
Rows<GuildLv> GuildLvMaster::FindAll() { return MasterRepository::Get<GuildLv>(); }
RowPtr<GuildLv> GuildLvMaster::FindByLv(uint32_t lv) { return FirstWith<&GuildLv::lv>(lv); }
Rows<GuildSymbol> GuildSymbolMaster::FindAll() { return MasterRepository::Get<GuildSymbol>(); }
Rows<GuildSymbolFrame> GuildSymbolFrameMaster::FindAll() { return MasterRepository::Get<GuildSymbolFrame>(); }
RowPtr<GuildWarehouseRewardLimit> GuildWarehouseRewardLimitMaster::FindByItemType(uint32_t itemType) {
  return FirstWith<&GuildWarehouseRewardLimit::item_type>(itemType);
}

Rows<Gve> GveMaster::FindAll() { return MasterRepository::Get<Gve>(); }
// If the periods of several rows overlap, the first match wins.
RowPtr<Gve> GveMaster::FindOpen() {
  return First(FindAll(), [](const auto& gve) { return IsInPeriod(gve); });
}
Rows<GveRoundReward> GveRoundRewardMaster::FindAllByGveIdAndRound(uint32_t gveId, uint32_t round) {
  return AllWith<&GveRoundReward::gve_id, &GveRoundReward::round>(gveId, round);
}

RowPtr<Gvg> GvgMaster::FindByType(proto::GvgType_Enum type) { return FirstWith<&Gvg::type>(type); }
RowPtr<GvgBattleField> GvgMaster::FindBattleFieldByPk(uint32_t id) { return Find<pmaster::GvgBattleField>(id); }
// `id` is compared with the battle field column, not with a key of the map itself. The column's
// odd spelling is the name of the generated accessor and has to stay in step with it.
RowPtr<GvgBattleMap> GvgMaster::FindBattleMapByPk(uint32_t id, uint32_t category) {
  return FirstWith<&GvgBattleMap::gvg_battle_fileld_id, &GvgBattleMap::gvg_building_category>(id, category);
}
// 0 isn't matched as an id but switches the filter off: All(0) returns the whole table, All(3)
// only the rows whose gvg_id is 3.
Rows<GvgBattleField> GvgBattleFieldMaster::All(uint32_t gvgId) {
  return gvgId == 0 ? MasterRepository::Get<GvgBattleField>() : AllWith<&GvgBattleField::gvg_id>(gvgId);
}
Rows<GvgBattleFieldContents> GvgBattleFieldContentsMaster::All() {
  return MasterRepository::Get<GvgBattleFieldContents>();
}
// Narrows to the war first, then keeps the rows that are in period.
List<GvgPracticeSchedule> GvgPracticeScheduleMaster::FindSchedule(uint32_t gvgId) {
  return InPeriod(AllWith<&GvgPracticeSchedule::gvg_id>(gvgId));
}

}  // namespace master
