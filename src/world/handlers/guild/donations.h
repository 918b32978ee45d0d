#pragma once

#include "world/request.h"

namespace pmaster {
class Item;
}
namespace pmisc {
class Guild;
class GuildDonation;
class GuildMember;
}  // namespace pmisc
namespace proto {
class PlayerSummary;
}

namespace world {

// What a player has given their guild today, and their contribution in all and in this week.
pmisc::GuildDonation& DonationsOfToday(Request& request, uint64_t playerId);
pmisc::GuildMember& Contribution(Request& request, uint64_t playerId);
// The same of any member. Bots contribute by their level.
pmisc::GuildMember ContributionOf(Request& request, const proto::PlayerSummary& member);

// For a guild's contributions of a week that is over, once. Before anybody comes or goes: who was there is paid.
void PayLastWeek(Request& request, uint64_t guildId);

// Tickets for holy beasts, building materials, and what shortens building. They have left the bag already.
void DonateItem(Request& request, const pmaster::Item& item, uint32_t quantity);

void GrowGuild(Request& request, pmisc::Guild& guild, uint64_t experience);

}  // namespace world
