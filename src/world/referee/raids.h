// Raids: battles against a boss that keeps its wounds until it falls, whoever fights it and in how many rooms.

#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "proto/dungeon.pb.h"
#include "realtime/messages/raid_stats_response.h"
#include "world/referee/fighter.h"
#include "world/request.h"

namespace pmaster {
class Stage;
}

namespace world {

class Battles;

// ---- which raids are open, as all players see it

bool IsPublicRaid(const pmaster::Stage& stage);             // that anybody may open; others belong to a guild
uint32_t OpenRaid(Request& request, uint32_t stageId);      // a new one
uint32_t FindOpenRaid(Request& request, uint32_t stageId);  // 0: none
uint32_t StageOfRaid(Request& request, uint32_t raidId);    // 0: it's over
void CloseRaid(Request& request, uint32_t raidId);

// ---- how they stand

// The bots who begin a raid: members of that guild, or with 0 anybody.
std::vector<uint64_t> FirstAttackers(Request& request, uint64_t guildId);

struct Raid {
  struct Attacker {
    std::string name;
    int64_t damage = 0;
    std::string partyName = {};  // of the latest party; not saved
  };

  // As it was saved. A new one has been begun by others, with some first blows. A Refusal when the stage has no boss to
  // raid.
  Raid(Request& request, uint32_t id, uint32_t stageId);
  void Save(Request& request) const;

  std::vector<uint64_t> Order() const;  // the best first
  // The ten best, and the player even if they aren't among them.
  std::vector<messages::RankingRow> Ranking(uint64_t playerId) const;
  // The same as results list it; `party` has fought beside the player.
  google::protobuf::Map<uint32_t, proto::DamageRank> Places(uint64_t playerId,
                                                            const std::vector<uint64_t>& party) const;
  messages::RaidStatsResponse Stats(uint64_t playerId) const { return {true, hp, maxHp, Ranking(playerId)}; }

  uint32_t id, stageId;
  int32_t hp, maxHp;
  std::map<uint64_t, Attacker> attackers;  // by player id
  bool isSettled = false;
};

// Those whose attackers haven't been told of the end.
std::vector<Raid> UnsettledRaids(Request& request);

// Closes it. All who have attacked are told in the next lobby or hub that they enter, and paid if `victors`, a party,
// have brought the boss down; without them it has escaped.
void EndRaid(Battles& battles, Raid& raid, const std::vector<uint64_t>& victors);
// What the player hasn't been shown yet; only once.
google::protobuf::RepeatedPtrField<proto::RaidHistory> TakeRaidHistory(Request& request);

}  // namespace world
