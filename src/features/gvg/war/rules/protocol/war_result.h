// The result of a war for its screens.

#pragma once

#include <map>

#include "features/gvg/war/rules/protocol/server_frames.h"

namespace gvg {

class War;

struct WarResult {
  struct Contribution {
    int rank = 0;
    eTeam team{};
    uint64_t playerId = 0;
    std::string name;
    int32_t points = 0;
    int64_t lastUpdate = 0;
  };

  // Leaves out players who aren't in the war, so that the result can always be shown.
  WarResult(const War& war, const from_server::WarEnd& end);

  eWarEndReason reason;
  eTeam winner;
  BattleScores scores;
  float redShare, blueShare;                // percentages with two decimals; 50 each if nobody scored
  std::vector<Contribution> contributions;  // sorted by rank, best first
  std::map<int32_t, ResultTimeline> timelines;
};

}  // namespace gvg
