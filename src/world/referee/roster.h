// Makes the decks that fight, from players' records and from master data.

#pragma once

#include "features/character/stats/rules/passive_skills/passive_skill_table.h"
#include "features/items/equipment/rules/equipment_boost.h"
#include "proto/battle_result.pb.h"
#include "proto/guild_contents.pb.h"
#include "realtime/messages/profile.h"
#include "world/referee/fighter.h"
#include "world/request.h"

namespace pmaster {
class Stage;
class WaveMonster;
}  // namespace pmaster

namespace world {

// The facilities of the player's guild. Their bonuses count for the player's stats and power.
proto::GuildFacilityList CastleOf(Request& request, const proto::StoredData& player);

// Bonuses in a battle that don't come from the player's own records.
struct BattleBonuses {
  proto::GuildFacilityList castle;
  character::PassiveSkillTable guildBuffs = {};  // that are active
  items::EquipmentBoostList boosts = {};         // of equipment, on this stage
};
BattleBonuses BonusesOf(Request& request, const proto::StoredData& player, const pmaster::Stage& stage);

// The current job's deck; a Refusal when no line of it has a weapon. Its power is what the client shows.
FightingDeck PlayerDeck(const proto::StoredData& player, int16_t id, const BattleBonuses& bonuses = {});
// Raises a stat. A higher maximum of HP leaves the same share of them.
void Raise(Fighter& fighter, character::Parameter kind, double amount);
// Passive skills for the party raise the stats of the others on their side, too. To be called again when a deck joins.
void ShareSkills(std::vector<FightingDeck>& decks);
// One line for each NPC.
FightingDeck NpcDeck(const std::vector<uint32_t>& npcIds, uint32_t level, int16_t id);
FightingDeck MonsterDeck(const pmaster::WaveMonster& row, int16_t id);

messages::Profile ProfileOf(const FightingDeck& deck);
// The highest value of each stat among the lines of the player's deck.
character::ParameterSet BestStatsOf(Request& request);
// Level, experience and power, as a result shows them before and after.
proto::BattleClearParam JobSummaryOf(const proto::StoredData& player, const proto::GuildFacilityList& castle = {});
inline proto::BattleClearParam JobSummaryOf(Request& request) {
  return JobSummaryOf(request.Data(), CastleOf(request, request.Data()));
}

}  // namespace world
