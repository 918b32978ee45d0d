#pragma once

#include "world/request.h"

namespace pmisc {
class Guild;
class GuildDonation;
class GuildMember;
}  // namespace pmisc

namespace world {

// What the player has given their guild today, and their contribution in all and in this week.
pmisc::GuildDonation& DonationsOfToday(Request& request);
pmisc::GuildMember& Contribution(Request& request);

void GrowGuild(Request& request, pmisc::Guild& guild, uint64_t experience);

}  // namespace world
