// Makes the decks that fight, from players' records and from master data.

#pragma once

#include "proto/battle_result.pb.h"
#include "proto/guild_contents.pb.h"
#include "realtime/messages/profile.h"
#include "world/referee/fighter.h"
#include "world/request.h"

namespace pmaster {
class WaveMonster;
}

namespace world {

// The facilities of the player's guild. Their bonuses count for the player's stats and power.
proto::GuildFacilityList CastleOf(Request& request, const proto::StoredData& player);
// The current job's deck; a Refusal when no line of it has a weapon.
FightingDeck PlayerDeck(const proto::StoredData& player, int16_t id, const proto::GuildFacilityList& castle = {});
// One line for each NPC.
FightingDeck NpcDeck(const std::vector<uint32_t>& npcIds, uint32_t level, int16_t id);
FightingDeck MonsterDeck(const pmaster::WaveMonster& row, int16_t id);

messages::Profile ProfileOf(const FightingDeck& deck);
// Level, experience and power, as a result shows them before and after.
proto::BattleClearParam JobSummaryOf(const proto::StoredData& player, const proto::GuildFacilityList& castle = {});
inline proto::BattleClearParam JobSummaryOf(Request& request) {
  return JobSummaryOf(request.Data(), CastleOf(request, request.Data()));
}

}  // namespace world
