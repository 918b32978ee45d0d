/*
 * Turns the master's reward rows for a contest's round into one list for winning and one for
 * losing. Each row is checked against the points of the player and the guild, then each list is
 * sorted and one step in it is highlighted. The sorting has to come first, because MarkActive
 * searches from the end for the highest step reached.
 */
#include "features/guild/gve/rules/gve_round_rewards.h"

#include <algorithm>

#include "master/master_util.h"
#include "master/queries/guilds.h"
#include "pmaster/gvg.pb.h"
#include "proto/gvg.pb.h"

namespace guild {
namespace {

using Node = GvETopResultRewardNode;

enum RewardType : uint32_t { kWinOrLoss = 1, kWinningStreak = 2 };
enum Result : uint32_t { kWin = 1, kLose = 2 };

uint32_t RoundOf(const proto::GveTopResponse& response) {
  // Without a round in the response, the rewards of a default round from the master data are
  // listed instead.
  return response.has_gve_round()
             ? response.gve_round().round()
             : master::MasterUtil::GetConstantValue<uint32_t>("gve_default_round_for_without_data", 1);
}

bool IsOffered(const pmaster::GveRoundReward& row, const pmisc::Gve& guild) {
  // Rewards for a streak appear only while the guild has one, and rows of other types are dropped.
  return row.type() == kWinOrLoss || (row.type() == kWinningStreak && guild.continuous_win() != 0);
}

void MarkActive(std::vector<Node>& nodes) {
  if (nodes.empty()) return;
  const auto highest =
      std::find_if(nodes.rbegin(), nodes.rend(), [](const Node& node) { return node.hasPlayerEp && node.hasGuildEp; });
  // If steps 1 and 2 of three are reached, step 2 is highlighted; if none is, the first one is.
  // The sequence is compared below, so all rows of that step are highlighted together.
  const Node& active = highest == nodes.rend() ? nodes.front() : *highest;
  const uint32_t sequence = active.roundReward->seq();
  for (Node& node : nodes) node.isActiveFrame = node.roundReward->seq() == sequence;
}

}  // namespace

bool Node::IsVictory() const { return roundReward->result() == kWin; }
bool Node::HasCondition() const {
  return roundReward->threshold_ep_individual() != 0 || roundReward->threshold_ep_guild() != 0;
}
bool Node::IsWinningStreak() const { return roundReward->type() == kWinningStreak; }

GvETopResultReward GvETopResultReward::Of(const proto::GveTopResponse& response) {
  // Without a round this is protobuf's default message, so the guild's points are 0 and isWon is
  // false.
  const auto& round = response.gve_round();
  const uint64_t ownId = response.gve().guild_id();
  const uint64_t guildEp = round.guild1_id() == ownId ? round.guild1_ep() : round.guild2_ep();
  const bool isWon = round.winner_guild_id() != 0 && round.winner_guild_id() == ownId;

  GvETopResultReward rewards;
  for (const auto* row :
       master::GveRoundRewardMaster::FindAllByGveIdAndRound(response.gve().gve_id(), RoundOf(response))) {
    if (!IsOffered(*row, response.gve())) continue;
    // A threshold of 0 is always met, since the comparison includes equality.
    Node node{row, response.gve_member().ep() >= row->threshold_ep_individual(), guildEp >= row->threshold_ep_guild()};
    // Thresholds alone aren't enough: the round needs its result, and the row has to match it.
    // After a defeat only rows for losing can be received.
    node.isReceived =
        round.is_result() == 1 && node.hasPlayerEp && node.hasGuildEp && row->result() == (isWon ? kWin : kLose);
    if (row->result() == kWin) rewards.win.push_back(node);
    if (row->result() == kLose) rewards.lose.push_back(node);
  }
  for (auto* const nodes : {&rewards.win, &rewards.lose}) {
    // A stable sort keeps the master's order for rows with the same seq.
    std::ranges::stable_sort(*nodes, {}, [](const Node& node) { return node.roundReward->seq(); });
    MarkActive(*nodes);
  }
  return rewards;
}

}  // namespace guild
