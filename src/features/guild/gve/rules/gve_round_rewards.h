// The rewards of a guild's members after a round of the contest. They depend on the result and on the points of the
// member and of the guild.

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
  bool IsVictory() const;  // whether it is for the winning guild
  bool HasCondition() const;
  bool IsWinningStreak() const;  // whether the guild must also have won the round before

  master::RowPtr<pmaster::GveRoundReward> roundReward;
  bool hasPlayerEp, hasGuildEp;  // whether the points reach the threshold
  bool isActiveFrame = false;    // the highest reached reward, or else the first
  bool isReceived = false;       // the round is over and the player receives the reward
};

struct GvETopResultReward {
  // Returns the rewards of the reply's latest round.
  static GvETopResultReward Of(const proto::GveTopResponse& response);

  std::vector<GvETopResultRewardNode> win, lose;
};

}  // namespace guild
