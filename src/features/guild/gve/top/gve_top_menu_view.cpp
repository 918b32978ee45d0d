/*
 * Connects the buttons of the contest's menu to their dialogs and scenes. The open contest and the
 * shop are looked up at the tap, not when the menu is created, so a contest that opens or closes
 * while the menu is on screen is taken into account.
 */
#include "features/guild/gve/top/gve_top_menu_view.h"

#include "features/guild/gve/dialogs/gve_top_battle_log_dialog.h"
#include "features/guild/gve/dialogs/gve_top_ranking_dialog.h"
#include "features/guild/gve/dialogs/gve_top_ranking_reward_dialog.h"
#include "master/queries/guilds.h"
#include "master/queries/shops.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/enum_reward.pb.h"
#include "scene/args/economy_args.h"
#include "scene/navigation/transition.h"

namespace guild {

namespace {

scene::SceneArgPtr ExchangeArg() {
  const auto contest = master::GveMaster::FindOpen();
  // The jump to the event scene is made even without an open contest, then with a null argument.
  if (!contest) return nullptr;
  const auto arg = std::make_shared<scene::EventSceneArgs>();
  arg->focusEvent = true;
  arg->focusEventMasterId = contest->event_id();
  return arg;
}

scene::SceneArgPtr BoostsArg() {
  const auto arg = std::make_shared<scene::GuildShopArgs>();
  // Without such a shop the scene still opens, and shopId keeps its default.
  if (const auto shop = master::ShopMaster::FindBySubCategory(proto::ShopSubCategory::Gve)) arg->shopId = shop->id();
  return arg;
}

}  // namespace

void GvETopMenuView::Created() {
  subscriptions << buttonReward->ObserveClick().Subscribe([this](auto) {
    // Without an open contest the tap does nothing. Assigning to dialog disposes of what it held,
    // so the rewards and the rankings replace each other.
    if (const auto contest = master::GveMaster::FindOpen()) dialog = GvETopRankingRewardDialogView::Open(contest->id());
  });
  subscriptions << buttonRanking->ObserveClick().Subscribe([this](auto) { dialog = GvETopRankingDialogView::Open(); });
  subscriptions << buttonExchange->ObserveClick().Subscribe(
      [](auto) { scene::Transition::Jump("event", ExchangeArg()); });
  subscriptions << buttonGuildBoost->ObserveClick().Subscribe(
      [](auto) { scene::Transition::Jump("guild_shop", BoostsArg()); });
  RunOn(buttonBattleLog->ObserveClick(), &GvETopBattleLogDialogView::Open);
}

}  // namespace guild
