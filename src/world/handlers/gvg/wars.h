// The wars between guilds, and their results.

#pragma once

#include <array>
#include <optional>
#include <vector>

#include "world/request.h"
#include "world/war/war_terms.h"

namespace proto {
class GvgHistory;
class GvgHistoryList;
}  // namespace proto

namespace world {

// Tells whether the guild has a member who isn't a bot.
bool IsPlayed(Request& request, uint64_t guildId);
// Adds the guilds' present names and symbols.
proto::GvgHistory WithGuilds(Request& request, proto::GvgHistory battle);

// Stores the guilds' names and symbols with the results of their wars, before a guild is deleted.
void KeepGuildNames(Request& request);

void LatestFirst(proto::GvgHistoryList& history);

// ---- for the war server

// Returns the war that a player would join on a battle field; none if their practice battle is over. A war without two
// contenders has no `guilds`.
std::optional<WarTerms> TermsOfWar(Request& request, uint32_t battleFieldId);

struct WarOutcome {
  uint32_t battleFieldId = 0;
  std::array<uint64_t, 2> guilds{};
  std::array<uint32_t, 2> scores{};
  uint64_t winner = 0;                    // 0: none
  uint64_t practiceId = 0;                // as in WarTerms
  std::vector<uint64_t> absentGuilds;     // no player of theirs has come
  std::optional<engine::DateTime> begun;  // without it the war has just ended
};
// Stores the result and makes the winner the holder of the field. All bids remain until the end of the week, so a guild
// that loses a field may win it back.
void SettleWar(Request& request, const WarOutcome& outcome);
// Grants the reward for taking part in a war.
void RewardFighter(Request& request, uint32_t battleFieldId);

}  // namespace world
