// The daily reward of the player's VIP rank.

#include "features/economy/passes/rules/vip.h"

#include "master/queries/missions.h"
#include "pmaster/shop.pb.h"
#include "world/belongings.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

void ReceiveVipReward(Request& request) {
  auto& vip = *request.Data().mutable_vip();
  Require(economy::VipBadge::IsReceiveDailyBadge(vip.daily_reward_received_at(), request.Now()),
          "today's reward is received");
  vip.set_daily_reward_received_at(request.Date());
  GrantGroup(request, Existing(master::VipMaster::FindByRank(vip.rank())).daily_reward_group_id());
}

const Routes vipRoutes = {{"/vip/receive/daily/reward", ReceiveVipReward}};

}  // namespace
}  // namespace world
