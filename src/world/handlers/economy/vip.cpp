#include "world/handlers/economy/vip.h"

#include "features/economy/passes/rules/vip.h"

#include "master/look_up.h"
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

bool IsForVipRank(Request& request, const pmaster::ShopItem& product) {
  const auto row = master::First(master::MasterRepository::Get<pmaster::Vip>(), [&](const pmaster::Vip& each) {
    return each.shop_item_id_1() == product.id() || each.shop_item_id_2() == product.id();
  });
  const auto& data = request.Data();
  return !row || (data.vip().rank() >= row->rank() && !data.shop_item().list().contains(product.id()));
}

}  // namespace world
