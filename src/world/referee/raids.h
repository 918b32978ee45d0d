// Raids: battles against a boss whose HP is shared by all rooms that fight it, and kept between battles.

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

// ---- the list of open raids, which all players share

bool IsPublicRaid(const pmaster::Stage& stage);             // any player may open it; other raids belong to a guild
uint32_t OpenRaid(Request& request, uint32_t stageId);      // a new one
uint32_t FindOpenRaid(Request& request, uint32_t stageId);  // 0: none
uint32_t StageOfRaid(Request& request, uint32_t raidId);    // 0: it's over
void CloseRaid(Request& request, uint32_t raidId);

// ---- the state of a raid

// The bots who begin a raid: members of that guild, or any bots with 0.
std::vector<uint64_t> FirstAttackers(Request& request, uint64_t guildId);

struct Raid {
  struct Attacker {
    std::string name;
    int64_t damage = 0;
    std::string partyName = {};  // of the latest party; not saved
    bool isHelper = false;       // of another guild, or of none, at the first attack
  };

  // Loads the raid, or starts one in which a few bots have already attacked. A Refusal if the stage has no raid boss.
  Raid(Request& request, uint32_t id, uint32_t stageId);
  void Save(Request& request) const;

  std::vector<uint64_t> Order() const;  // player ids, by damage
  // The best ten attackers, and the player.
  std::vector<messages::RankingRow> Ranking(uint64_t playerId) const;
  // The ranking for a battle result. `party` has fought beside the player.
  google::protobuf::Map<uint32_t, proto::DamageRank> Places(uint64_t playerId,
                                                            const std::vector<uint64_t>& party) const;
  messages::RaidStatsResponse Stats(uint64_t playerId) const { return {true, hp, maxHp, Ranking(playerId)}; }

  uint32_t id, stageId;
  int32_t hp, maxHp;
  std::map<uint64_t, Attacker> attackers;  // by player id
  bool isSettled = false;
};

// Tells whether a player who attacks now helps another guild.
bool HelpsWithRaid(Request& request, uint64_t playerId, uint32_t raidId);

// Raids whose attackers haven't been told of the end, including those still open.
std::vector<Raid> UnsettledRaids(Request& request);

// Closes a raid that `victors`, a party, have won, or without them one whose boss has escaped. All attackers are told
// in the next lobby or hub that they enter, and paid for a victory.
void EndRaid(Battles& battles, Raid& raid, const std::vector<uint64_t>& victors);
// Takes the results that the player hasn't seen yet.
google::protobuf::RepeatedPtrField<proto::RaidHistory> TakeRaidHistory(Request& request);

}  // namespace world
