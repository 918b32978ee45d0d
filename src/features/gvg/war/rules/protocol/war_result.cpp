/*
 * Builds the final report: each side's share of the score in percent, the ranked contributions and
 * the timelines by key. Contributions of players who aren't in the model are dropped before the
 * ranks are given, so the ranks have no gaps.
 */
#include "features/gvg/war/rules/protocol/war_result.h"

#include <algorithm>

#include "features/gvg/war/rules/war.h"

namespace gvg {
namespace {

float ShareOf(int32_t score, BattleScores scores) {
  const auto sum = static_cast<float>(int64_t{scores.red} + scores.blue);
  if (sum == 0) return 50;
  // Rounds to two decimals: 1 of 3 gives 3333 and then 33.33.
  return static_cast<float>(engine::RoundHalfEven(static_cast<float>(score) / sum * 10000)) / 100;
}

}  // namespace

WarResult::WarResult(const War& war, const from_server::WarEnd& end)
    : reason(end.reason),
      winner(end.winner),
      scores(end.scores),
      redShare(ShareOf(scores.red, scores)),
      blueShare(ShareOf(scores.blue, scores)) {
  for (const auto& entry : end.contributions) {
    const auto player =
        std::ranges::find_if(war.players, [&](const auto& each) { return each && each->playerNo == entry.playerNo; });
    if (player == war.players.end()) continue;
    contributions.push_back({0, entry.team, (*player)->playerId, (*player)->name, entry.points, entry.lastUpdate});
  }
  std::ranges::stable_sort(contributions, {}, [](const Contribution& entry) {
    // Ascending order with negated points puts the highest first; 64 bits keep the negation from
    // overflowing.
    return std::tuple(-int64_t{entry.points}, entry.lastUpdate, entry.playerId);
  });
  int rank = 0;
  for (auto& entry : contributions) entry.rank = ++rank;

  for (const auto& [key, timeline] : end.timelines) timelines[key] = timeline;
}

}  // namespace gvg
