// Queries on the arena and on dungeons with their own tables.

#pragma once

#include "master/master_data.h"

namespace pmaster {
// Declarations are enough for these signatures; include the pb.h files to read fields.
class ArenaPointReward;
class ArenaRank;
class EquipmentDungeonConfig;
class GuildDungeon;
class RiskDungeon;
class RiskDungeonConfig;
}  // namespace pmaster

namespace master {

struct GuildDungeonMaster {
  static RowPtr<pmaster::GuildDungeon> FindByArea(uint32_t areaId, uint32_t difficulty);
};

// Uses two tables: RiskDungeon is searched by area and risk, RiskDungeonConfig by area only.
struct RiskDungeonMaster {
  static Rows<pmaster::RiskDungeon> FindAllRiskDungeon();
  static Rows<pmaster::RiskDungeon> FindRiskDungeonByAreaId(uint32_t areaId);
  // Selects a single row, whereas the query by area alone returns the rows for every risk there.
  static RowPtr<pmaster::RiskDungeon> FindRiskDungeonByRisk(uint32_t areaId, uint32_t risk);
  static Rows<pmaster::RiskDungeonConfig> FindAllRiskDungeonConfig();
  static RowPtr<pmaster::RiskDungeonConfig> FindRiskDungeonConfigByAreaId(uint32_t areaId);
};

struct EquipmentDungeonConfigMaster {
  static RowPtr<pmaster::EquipmentDungeonConfig> FindByDifficulty(uint32_t difficulty);
};

struct ArenaPointRewardMaster {
  static Rows<pmaster::ArenaPointReward> GetAll();
};
struct ArenaRankMaster {
  static Rows<pmaster::ArenaRank> GetAll();
};

}  // namespace master
