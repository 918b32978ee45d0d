// Makes the decks that fight, from players' records and from master data.

#pragma once

#include "realtime/messages/profile.h"
#include "world/referee/fighter.h"

namespace pmaster {
class WaveMonster;
}
namespace proto {
class BattleClearParam;
class StoredData;
}  // namespace proto

namespace world {

// The current job's deck; a Refusal when no line of it has a weapon.
FightingDeck PlayerDeck(const proto::StoredData& player, int16_t id);
// One line for each NPC.
FightingDeck NpcDeck(const std::vector<uint32_t>& npcIds, uint32_t level, int16_t id);
FightingDeck MonsterDeck(const pmaster::WaveMonster& row, int16_t id);

messages::Profile ProfileOf(const FightingDeck& deck);
// Level, experience and power, as a result shows them before and after.
proto::BattleClearParam JobSummaryOf(const proto::StoredData& player);

}  // namespace world
