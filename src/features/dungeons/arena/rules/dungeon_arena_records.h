// The other players of the arena: opponents, past battles and places in the ranking.

#pragma once

#include <array>

#include "engine/values/date_time.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "features/social/rankings/rules/ranking_data.h"
#include "proto/arena.pb.h"

namespace dungeons {

struct DungeonArenaPlayer {
  explicit DungeonArenaPlayer(const proto::ArenaPlayer& record);

  proto::PlayerSummary playerSummary;
  bool dummy;  // made up by the server, not a player
  // The weapon of each line; null for an empty one.
  std::array<items::EquipmentPtr, 3> equipments;
};

struct DungeonArenaRival : DungeonArenaPlayer {
  explicit DungeonArenaRival(const proto::ArenaOpponent& record)
      : DungeonArenaPlayer(record.opponent()), rank(record.rank()) {}

  uint32_t rank;  // in the season's ranking
};

struct DungeonArenaBattleHistory : DungeonArenaPlayer {
  explicit DungeonArenaBattleHistory(const proto::ArenaHistory& record);

  bool win;
  bool isAttackMode;  // the player began the battle
  engine::DateTime battleDate;
};

struct DungeonArenaRankingPlayerData {
  explicit DungeonArenaRankingPlayerData(const proto::ArenaRanking& record);

  social::RankingRow row;  // its score is the player's combat power
  bool dummy;
};

// The player's place in the season's ranking.
struct DungeonArenaMyRanking {
  explicit DungeonArenaMyRanking(const proto::ArenaRankingResponse& ranking)
      : order(ranking.ranking()),
        orderRate(order == 0 ? 1 : static_cast<float>(order) / static_cast<float>(ranking.total())) {}

  bool IsInRanking() const { return order != 0; }

  uint32_t order;   // 0: none
  float orderRate;  // among all who are ranked
};

}  // namespace dungeons
