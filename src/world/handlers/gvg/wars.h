// The wars between the guilds of this world: who will fight for the battle fields of data/world/shared/wars.txt, and
// what a war changes.

#pragma once

#include <array>
#include <optional>
#include <vector>

#include "world/request.h"
#include "world/war/war_terms.h"

namespace pmisc {
class GvgPracticeBattle;
}
namespace proto {
class GvgHistory;
class GvgHistoryList;
}  // namespace proto

namespace world {

// Whether there is somebody in it who isn't a bot.
bool IsPlayed(Request& request, uint64_t guildId);
uint32_t FieldBidForBy(Request& request, uint64_t guildId);  // 0: none, or it holds one
// Those who will fight for a battle field: its holder and the highest bidder, or else the two highest bidders. Fewer if
// there aren't so many.
std::vector<uint64_t> ContendersFor(Request& request, uint32_t battleFieldId);
inline constexpr uint32_t kPracticePlanned = 1, kPracticeFought = 2, kPracticeFinished = 3;  // states of a practice
// The latest one; null if there was none.
pmisc::GvgPracticeBattle* PracticeBattleOf(Request& request, uint64_t guildId);
// With the guilds' names and symbols of today.
proto::GvgHistory WithGuilds(Request& request, proto::GvgHistory battle);

void LatestFirst(proto::GvgHistoryList& history);

// ---- for the war server

// What the player comes to there. Without two guilds that fight for the field it has none; without terms the player's
// practice battle is over.
std::optional<WarTerms> TermsOfWar(Request& request, uint32_t battleFieldId);

struct WarOutcome {
  uint32_t battleFieldId = 0;
  std::array<uint64_t, 2> guilds{};
  std::array<uint32_t, 2> scores{};
  uint64_t winner = 0;                    // 0: nobody
  std::optional<engine::DateTime> begun;  // without it the war has just ended
};
// The winner holds the field. All bids stand until the week is over, so whoever loses a field may win it back.
void SettleWar(Request& request, const WarOutcome& outcome);
// What a player gets for having been there.
void RewardFighter(Request& request, uint32_t battleFieldId);

}  // namespace world
