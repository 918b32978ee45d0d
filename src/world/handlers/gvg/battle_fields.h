// Who holds the battle fields of data/world/shared/wars.txt, and what a week's war changes about that.

#pragma once

#include "world/request.h"

namespace world {

uint64_t HolderOf(Request& request, uint32_t battleFieldId);  // 0: nobody, or a guild that is gone
uint32_t FieldHeldBy(Request& request, uint64_t guildId);     // 0: none

// The guild holds the field from now on, and its members get what the field promises, once a week. Nothing changes for
// the one that holds it already.
void TakeField(Request& request, uint32_t battleFieldId, uint64_t winner);
void ResignField(Request& request, uint32_t battleFieldId);

// Settles the weeks that have ended: whoever bid alone takes the field, and where nobody came to the war the stronger
// guild does. The others get their bids back. Returns the seconds until there is something to settle again.
int64_t SettleBids(Request& request);

}  // namespace world
