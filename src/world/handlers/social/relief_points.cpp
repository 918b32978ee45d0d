// Relief points: helping new players, and the rewards for it.

#include "world/handlers/social/relief_points.h"

#include <algorithm>

#include "app/clock/game_day.h"
#include "features/social/lobby/rules/relief_point_util.h"
#include "master/master_repository.h"
#include "pmaster/reward.pb.h"
#include "proto/reward.pb.h"
#include "world/belongings.h"
#include "world/conditions.h"
#include "world/people.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

void SendRelief(Request& request) {
  const auto target = request.Id("target_player_id");
  // An empty nickname refuses the target as well, so a relief needs a receiver who has a name.
  Require(target != request.PlayerId() && !request.DataOf(target).player().nickname().empty(),
          "reliefs are for others");
  // The list is keyed by receiver and holds only the latest relief to each. As nobody can get two
  // on one day, the entries dated today are the number of reliefs sent today.
  auto& sendings = *request.Data().mutable_relief_point_sending()->mutable_list();
  const auto isOfToday = [&](const auto& sent) { return app::IsSameAppdate(sent.second.sent_at(), request.Now()); };
  Require(std::ranges::count_if(sendings, isOfToday) < social::ReliefPointUtil::GetDailyRelieLimit(),
          "no relief is left today");
  // Creates the record for a first relief to this player. On a later day the same record is
  // overwritten, so the list grows with the receivers and not with the days.
  auto& sending = sendings[target];
  Require(!app::IsSameAppdate(sending.sent_at(), request.Now()), "the player has had today's relief");
  sending.set_receiver_player_id(target);
  sending.set_sent_at(request.Date());
  EarnReliefPoints(request, static_cast<uint32_t>(social::ReliefPointUtil::GetSentReliefPoint()));
}

proto::ReliefPointRewardResponse ReceiveReliefRewards(Request& request) {
  proto::ReliefPointRewardResponse reply;
  auto& received = *request.Data().mutable_relief_point_reward()->mutable_list();
  // Points aren't spent. With 250 points, rows at 100 and 200 are both granted in one call, and a
  // row at 300 waits. The saved row id keeps a later call from granting a reward again.
  for (const auto* row : master::MasterRepository::Get<pmaster::ReliefPointReward>()) {
    if (request.Data().relief_point().point() < row->point() || received.contains(row->id())) continue;
    received[row->id()].set_relief_point_reward_id(row->id());
    GrantGroup(request, row->reward_group_id(), reply.mutable_receive_reward_list());
  }
  return reply;
}

const Routes reliefPointRoutes = {{"/relief/point/send", SendRelief}, {"/relief/point/reward", ReceiveReliefRewards}};

}  // namespace

// Raises the total that the rewards are measured by and the counter for missions by the same
// amount. Both must change together.
void EarnReliefPoints(Request& request, uint32_t points) {
  if (points == 0) return;
  auto& held = *request.Data().mutable_relief_point();
  held.set_point(held.point() + points);
  CountCondition(request, proto::ConditionTypeID::ReliefPointObtain, points);
}

// The highest job decides: a player with one job at level 30 isn't new, even if all their other
// jobs are at level 1.
bool IsNewToStages(Request& request, uint64_t playerId) {
  constexpr uint32_t kNewPlayersLevel = 30;
  return HighestJobLevel(request.DataOf(playerId)) < kNewPlayersLevel;
}

}  // namespace world
