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

// Tells whether the player can afford a donation and hasn't reached the daily limits.
bool CanDonate(Request& request);

// A player's donations of today, and their contribution in total and of this week.
pmisc::GuildDonation& DonationsOfToday(Request& request, uint64_t playerId);
pmisc::GuildMember& Contribution(Request& request, uint64_t playerId);
// The contribution of any member. That of bots depends on their level.
pmisc::GuildMember ContributionOf(Request& request, const proto::PlayerSummary& member);

// Donations of the week count for the guild even after the member has left it. Call KeepContribution() before.
void KeepContribution(Request& request, uint64_t playerId);
uint64_t GivenByFormerMembers(Request& request, uint64_t guildId);

// Sends the prizes for the contributions of last week, once. Call it before anybody joins or leaves the guild, as the
// members of that week are paid.
void PayLastWeek(Request& request, uint64_t guildId);

// Adds tickets for holy beasts, building materials or hourglasses to the guild. The items have left the player's
// inventory already.
void DonateItem(Request& request, const pmaster::Item& item, uint32_t quantity);

void GrowGuild(Request& request, pmisc::Guild& guild, uint64_t experience);

}  // namespace world
