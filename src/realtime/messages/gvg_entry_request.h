// The client's request to create or join a battle in a guild war. Members are in wire order.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "realtime/messages/enumerations.h"

namespace realtime::messages {

struct GuildFacility {
  uint32_t id = 0;
  uint32_t level = 0;
  static constexpr const char* Text = "[GuildFacility]Id:{0}, Level:{1}";
};

struct GvgTeam {
  uint8_t teamNr = 0;  // 0 red, 1 blue
  bool isFortressDestroyed = false;
  bool withinVisibilityBuilding = false;  // the battle is in sight of one of the team's buildings
  uint8_t shrineOccupancy = 0;
  uint64_t guildId = 0;
  uint32_t guildLevel = 0;
  std::vector<GuildFacility> guildFacilities;
  static constexpr const char* Text =
      "[GvgTeam]TeamNr:{0} IsFortressDestroyed:{1} WithinVisibilityBuilding:{2} ShrineOccupancy:{3} GuildId:{4} "
      "GuildLevel:{5}";
};

// A player in the battle. The rates are each line's remaining share of its maximum HP and MP.
struct GvgPlayer {
  uint64_t playerId = 0;
  std::vector<float> hpRates;
  std::vector<float> mpRates;

  void Check() const;
  std::string ToString() const;
};

struct GvgEntryRequest {
  uint32_t stageId = 0;
  uint32_t gvgBattleFieldId = 0;
  uint8_t gvgBuildingCategory = 0;
  GvgBattleType gvgBattleType{};
  uint32_t gvgWaveId = 0;
  uint32_t raidId = 0;
  uint64_t firstAttackPlayeId = 0;  // 0 for none
  std::string rankingEntryName;
  std::vector<GvgTeam> teams;  // the red team, then the blue one
  std::vector<GvgPlayer> players;
  std::string startBattleTime;  // "HH:mm:ss"
  uint32_t matchTime = 0;
  static constexpr const char* Text =
      "[GvgEntryRequest]StageId:{0}GvgBattleFieldId:{1}GvgBuildingCategory:{2}GvgBattleType:{3}GvgWaveId:{4}"
      "RaidId:{5}FirstAttackPlayeId:{6}RankingEntryName:{7}{8:\n#}{9:\n#}StartBattleTime:{10}MatchTime:{11}";
};

struct GvgIntrudeRequest {
  GvgTeam team;
  GvgPlayer player;
  static constexpr const char* Text = "[GvgIntrudeRequest]Team:{0} Player:{1}";
};

}  // namespace realtime::messages
