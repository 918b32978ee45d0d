// The guilds that hold the battle fields of data/world/shared/wars.txt, and the result of each week's war.

#pragma once

#include "world/request.h"

namespace world {

uint64_t HolderOf(Request& request, uint32_t battleFieldId);  // 0: nobody, or a deleted guild
uint32_t FieldHeldBy(Request& request, uint64_t guildId);     // 0: none

// Makes a guild the holder of a field and rewards its members, once a week. Does nothing if the guild holds the field
// already.
void TakeField(Request& request, uint32_t battleFieldId, uint64_t winner);
void ResignField(Request& request, uint32_t battleFieldId);

// Settles all weeks that have ended: a single bidder takes the field, and if there was no war, the stronger guild does.
// The other guilds get their bids back, and bots bid for the next week. Returns the seconds until the next call is
// needed: when the bidding has ended, bots see to it that players have a war.
int64_t SettleBids(Request& request);
// Whether the week of that date has been settled, so that its wars decide nothing any more.
bool IsWeekSettled(const Request& request, engine::DateTime date);

}  // namespace world
