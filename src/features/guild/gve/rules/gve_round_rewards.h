// What the members of a guild get after a round of the contest: by its result, and by their own and the guild's points.

#pragma once

#include <vector>

#include "master/master_data.h"

namespace pmaster {
class GveRoundReward;
}
namespace proto {
class GveTopResponse;
}

namespace guild {

struct GvETopResultRewardNode {
  bool IsVictory() const;  // for the winners of the round
  bool HasCondition() const;
  bool IsWinningStreak() const;  // only for a guild that has won the round before, too

  master::RowPtr<pmaster::GveRoundReward> roundReward;
  bool hasPlayerEp, hasGuildEp;  // whether the points suffice
  bool isActiveFrame = false;    // the highest that is reached, or else the first
  bool isReceived = false;       // the round is over, and the player gets it
};

struct GvETopResultReward {
  // For the response's latest round.
  static GvETopResultReward Of(const proto::GveTopResponse& response);

  std::vector<GvETopResultRewardNode> win, lose;
};

}  // namespace guild
