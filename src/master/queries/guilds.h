// Queries on guilds, their battles against monsters (gve) and their wars against each other (gvg).

#pragma once

#include "master/master_data.h"

namespace pmaster {
class GuildFacility;
class GuildFacilityLv;
class GuildHistory;
class GuildLoginReward;
class GuildLv;
class GuildSymbol;
class GuildSymbolFrame;
class GuildWarehouseRewardLimit;
class Gve;
class GveRoundReward;
class Gvg;
class GvgBattleField;
class GvgBattleFieldContents;
class GvgBattleMap;
class GvgPracticeSchedule;
}  // namespace pmaster
namespace proto {
// Naming the underlying type lets this header use the enum without its generated header. The type
// must be the same as in the full definition, or the two declarations conflict.
enum GvgType_Enum : int;
}

namespace master {

struct GuildFacilityMaster {
  static Rows<pmaster::GuildFacility> All();
};
struct GuildFacilityLvMaster {
  // Holds the levels of all facilities together; use FindById for those of one.
  static Rows<pmaster::GuildFacilityLv> FindAll();
  static Rows<pmaster::GuildFacilityLv> FindById(uint32_t id);  // every level of the facility
};
struct GuildHistoryMaster {
  static Rows<pmaster::GuildHistory> FindAll();
};
struct GuildLoginRewardMaster {
  static Rows<pmaster::GuildLoginReward> FindAll();
};
struct GuildLvMaster {
  static Rows<pmaster::GuildLv> FindAll();
  // Null if the table has no row for this level.
  static RowPtr<pmaster::GuildLv> FindByLv(uint32_t lv);
};
struct GuildSymbolMaster {
  static Rows<pmaster::GuildSymbol> FindAll();
};
struct GuildSymbolFrameMaster {
  static Rows<pmaster::GuildSymbolFrame> FindAll();
};
struct GuildWarehouseRewardLimitMaster {
  // Null if the table has no row for this item type.
  static RowPtr<pmaster::GuildWarehouseRewardLimit> FindByItemType(uint32_t itemType);
};
struct GveMaster {
  static Rows<pmaster::Gve> FindAll();
  // The first gve whose period is running, or null if there is none.
  static RowPtr<pmaster::Gve> FindOpen();
};
struct GveRoundRewardMaster {
  // A row must match both the gve and the round.
  static Rows<pmaster::GveRoundReward> FindAllByGveIdAndRound(uint32_t gveId, uint32_t round);
};

struct GvgMaster {
  static RowPtr<pmaster::Gvg> FindByType(proto::GvgType_Enum type);
  static RowPtr<pmaster::GvgBattleField> FindBattleFieldByPk(uint32_t id);
  // Takes the id of a battle field and a building category, and both must match; null if no row
  // does.
  static RowPtr<pmaster::GvgBattleMap> FindBattleMapByPk(uint32_t id, uint32_t category);
};
struct GvgBattleFieldMaster {
  static Rows<pmaster::GvgBattleField> All(uint32_t gvgId);  // 0 returns the fields that all wars share
};
struct GvgBattleFieldContentsMaster {
  static Rows<pmaster::GvgBattleFieldContents> All();
};
struct GvgPracticeScheduleMaster {
  static List<pmaster::GvgPracticeSchedule> FindSchedule(uint32_t gvgId);  // currently valid ones
};

}  // namespace master
