#include "master/queries/guilds.h"

#include "master/look_up.h"
#include "pmaster/guild.pb.h"
#include "pmaster/gvg.pb.h"

namespace master {

using namespace pmaster;

Rows<GuildFacility> GuildFacilityMaster::All() { return MasterRepository::Get<GuildFacility>(); }
const GuildFacility* GuildFacilityMaster::FindById(uint32_t id) { return FirstWith<&GuildFacility::id>(id); }
Rows<GuildFacilityLv> GuildFacilityLvMaster::FindAll() { return MasterRepository::Get<GuildFacilityLv>(); }
Rows<GuildFacilityLv> GuildFacilityLvMaster::FindById(uint32_t id) {
  return AllWith<&GuildFacilityLv::guild_facility_id>(id);
}
Rows<GuildHistory> GuildHistoryMaster::FindAll() { return MasterRepository::Get<GuildHistory>(); }
Rows<GuildLoginReward> GuildLoginRewardMaster::FindAll() { return MasterRepository::Get<GuildLoginReward>(); }
Rows<GuildLv> GuildLvMaster::FindAll() { return MasterRepository::Get<GuildLv>(); }
const GuildLv* GuildLvMaster::FindByLv(uint32_t lv) { return FirstWith<&GuildLv::lv>(lv); }
Rows<GuildSymbol> GuildSymbolMaster::FindAll() { return MasterRepository::Get<GuildSymbol>(); }
Rows<GuildSymbolFrame> GuildSymbolFrameMaster::FindAll() { return MasterRepository::Get<GuildSymbolFrame>(); }
const GuildWarehouseRewardLimit* GuildWarehouseRewardLimitMaster::FindByItemType(uint32_t itemType) {
  return FirstWith<&GuildWarehouseRewardLimit::item_type>(itemType);
}
const GuildWeeklyMission* GuildWeeklyMissionMaster::FindById(uint32_t id) {
  return FirstWith<&GuildWeeklyMission::id>(id);
}

Rows<Gve> GveMaster::FindAll() { return MasterRepository::Get<Gve>(); }
const Gve* GveMaster::FindOpen() {
  return First(FindAll(), [](const auto& gve) { return IsInPeriod(gve); });
}
Rows<GveRoundReward> GveRoundRewardMaster::FindAllByGveIdAndRound(uint32_t gveId, uint32_t round) {
  return AllWith<&GveRoundReward::gve_id, &GveRoundReward::round>(gveId, round);
}

const Gvg* GvgMaster::FindById(uint32_t id) { return FirstWith<&Gvg::id>(id); }
const Gvg* GvgMaster::FindByType(proto::GvgType_Enum type) { return FirstWith<&Gvg::type>(type); }
const GvgBattleField* GvgMaster::FindBattleFieldByPk(uint32_t id) { return GvgBattleFieldMaster::FindById(id); }
const GvgBattleMap* GvgMaster::FindBattleMapByPk(uint32_t id, uint32_t category) {
  return FirstWith<&GvgBattleMap::gvg_battle_fileld_id, &GvgBattleMap::gvg_building_category>(id, category);
}
const GvgBattleField* GvgBattleFieldMaster::FindById(uint32_t id) { return FirstWith<&GvgBattleField::id>(id); }
Rows<GvgBattleField> GvgBattleFieldMaster::All(uint32_t gvgId) {
  return gvgId == 0 ? MasterRepository::Get<GvgBattleField>() : AllWith<&GvgBattleField::gvg_id>(gvgId);
}
const GvgBattleFieldContents* GvgBattleFieldContentsMaster::FindById(uint32_t id) {
  return FirstWith<&GvgBattleFieldContents::id>(id);
}
Rows<GvgBattleFieldContents> GvgBattleFieldContentsMaster::All() {
  return MasterRepository::Get<GvgBattleFieldContents>();
}
const GvgBid* GvgBidMaster::FindById(uint32_t id) { return FirstWith<&GvgBid::id>(id); }
List<GvgPracticeSchedule> GvgPracticeScheduleMaster::FindSchedule(uint32_t gvgId) {
  return InPeriod(AllWith<&GvgPracticeSchedule::gvg_id>(gvgId));
}

}  // namespace master
