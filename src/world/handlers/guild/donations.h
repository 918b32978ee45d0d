#pragma once

#include "world/request.h"

namespace pmisc {
class GuildDonation;
class GuildMember;
}  // namespace pmisc

namespace world {

// What the player has given their guild today, and their contribution in all and in this week.
pmisc::GuildDonation& DonationsOfToday(Request& request);
pmisc::GuildMember& Contribution(Request& request);

}  // namespace world
