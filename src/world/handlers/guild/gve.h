// The entries of guilds in the guild contest, and its rewards. contest.h has the rounds.

#pragma once

#include <google/protobuf/repeated_field.h>

#include "world/periods.h"

namespace pmisc {
class Gve;
}
namespace proto {
class BattleClear;
class Ranking;
}  // namespace proto

namespace world {

class Fight;

// A guild's entry. Its `gve_id` is 0 while the guild doesn't take part.
pmisc::Gve& ContestEntryOf(Request& request, uint64_t guildId);
// A guild enters the contest when a member opens its hall.
void EnterContest(Request& request, uint64_t guildId);
// Called when the next contest opens: guilds with players must enter it again, and all have new assault orders.
void LeaveEndedContest(Request& request);

// Sends the rewards of all rounds that have ended since the player's last reward to the present box. Rounds that ended
// before the guild had entered the contest aren't paid.
void PayContestRounds(Request& request, uint64_t playerId, const std::optional<Period>& ended = {});

// Notes the rounds that have ended as paid, when a player joins a guild or their guild enters the contest.
void SkipContestRounds(Request& request, uint64_t playerId);

// Called before a member leaves. A player is paid for all rounds that have ended, even while the last one's points are
// being counted. A bot's points are stored for the guild.
void SettleContest(Request& request, uint64_t memberId);

// Assault orders are the guild's, so a member who leaves doesn't take them along.
void ForgetAssaultOrders(Request& request, uint64_t playerId);

// Adds the points for the monsters of a won battle.
void EarnContestPoints(Request& request, const Fight& fight, proto::BattleClear& clear);

// Tells whether a round is running in which the player's guild takes part.
bool IsInContestRound(Request& request);

// The running contest, until the result of its last round; none without a contest.
std::optional<Period> RunningContest(Request& request);

// Returns the scores in no order, of the running contest or of one that has ended.
google::protobuf::RepeatedPtrField<proto::Ranking> RankContest(Request& request, bool isOfGuilds,
                                                               const std::optional<Period>& ended = {});

}  // namespace world
