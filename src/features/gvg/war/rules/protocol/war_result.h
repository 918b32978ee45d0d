// The result of a war, as its screens show it.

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

  // Players that the war doesn't hold are left out: the result must be shown all the same.
  WarResult(const War& war, const from_server::WarEnd& end);

  eWarEndReason reason;
  eTeam winner;
  BattleScores scores;
  float redShare, blueShare;                // percent with two decimals; half each if nobody scored
  std::vector<Contribution> contributions;  // best first
  std::map<int32_t, ResultTimeline> timelines;
};

}  // namespace gvg
