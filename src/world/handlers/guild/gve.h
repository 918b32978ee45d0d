// The guild contest. Bots fight in it from the beginning of a round to its end, the better the more
// powerful they are; players with an account earn what they fight for.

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

// A guild's entry; its `gve_id` is 0 until it takes part.
pmisc::Gve& ContestEntryOf(Request& request, uint64_t guildId);
// When a member picks up the daily bonus; the first one of a day brings new assault orders.
void EnterContest(Request& request, uint64_t guildId, bool isFirstToday);
// A guild enters each contest anew. Bots always do.
void LeaveEndedContest(Request& request);

// For the rounds that have ended since the player was paid last. They find it in the present box.
void PayContestRounds(Request& request, uint64_t playerId, const std::optional<Period>& ended = {});

// For the monsters of a won battle.
void EarnContestPoints(Request& request, const Fight& fight, proto::BattleClear& clear);

// Whether a round is being fought in which the player's guild takes part.
bool IsInContestRound(Request& request);

// Until the result of its last round; none without a contest.
std::optional<Period> RunningContest(Request& request);

// Unsorted. The running contest, or one that has ended.
google::protobuf::RepeatedPtrField<proto::Ranking> RankContest(Request& request, bool isOfGuilds,
                                                               const std::optional<Period>& ended = {});

}  // namespace world
