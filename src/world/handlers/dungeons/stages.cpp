// Buying tries and skipping battles.

#include "master/queries/stages.h"
#include "master/look_up.h"
#include "pmaster/stage.pb.h"
#include "world/belongings.h"
#include "world/referee/mode_settlement.h"
#include "world/referee/reward_rates.h"
#include "world/referee/roster.h"
#include "world/routes.h"
#include "world/stage_tries.h"

namespace world {
namespace {

const pmaster::Stage& NamedStage(Request& request) {
  return Existing(master::Find<pmaster::Stage>(request.Number("stage_id")));
}

// Grants the rewards of a victory, without the monsters' drops.
template <class Reply>
Reply SkipBattle(Request& request, const pmaster::Stage& stage) {
  const auto& skip = Existing(master::StageSkipMaster::FindByStageId(stage.id()));
  Require(request.Data().contents_week_monster().list().contains(stage.id()) ||
              request.Data().contents_treasure().list().contains(stage.id()),
          "the stage isn't cleared");
  SpendTry(request, stage);
  Reply reply;
  *reply.mutable_before() = JobSummaryOf(request);
  const auto rates = RewardRatesOf(request, stage);
  GrantStageRewards(request, rates, stage.clear_reward_group_id(), reply.mutable_rewards());
  Grant(request, proto::RewardItemCategory::JobExp, Multiplied(skip.exp(), rates.exp));
  *reply.mutable_after() = JobSummaryOf(request);
  return reply;
}

void PurchaseChallenge(Request& request) { BuyTry(request, NamedStage(request), request.Flag("ad_flag")); }

proto::BattleSkipResponse SkipWithItems(Request& request) {
  const auto& stage = NamedStage(request);
  const auto& skip = Existing(master::StageSkipMaster::FindByStageId(stage.id()));
  TakeItem(request, skip.item_id(), skip.item_num());
  auto reply = SkipBattle<proto::BattleSkipResponse>(request, stage);
  reply.set_treasure_clear_dodo(GrantBestTreasure(request, stage));
  return reply;
}

proto::BattlePurchaseSkipResponse PurchaseAndSkip(Request& request) {
  const auto& stage = NamedStage(request);
  BuyTry(request, stage, false);
  return SkipBattle<proto::BattlePurchaseSkipResponse>(request, stage);
}

const Routes dungeonStageRoutes = {{"/battle/purchasechallenge", PurchaseChallenge},
                                   {"/battle/purchaseskip", PurchaseAndSkip},
                                   {"/battle/skip", SkipWithItems}};

}  // namespace
}  // namespace world
