// The scene "gvg_bidding": guilds bid for the battle fields of the weekly war, and enter the battle from here.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/gvg/bidding/field/battle_field_bid_log_view.h"
#include "features/gvg/bidding/field/battle_field_detail_view.h"
#include "features/gvg/bidding/list/battle_field_list_view.h"
#include "net/request_option.h"
#include "scene/navigation/root_behaviour.h"

namespace gvg {

class GvGBiddingRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Task<bool> FindField();  // selects the field where the player's guild fights
  void ShowHelp();
  void Connect();

  engine::Task<> ReloadAll();                                  // reloads the player's guild, too
  engine::Task<> ReloadField(net::RequestOption option = {});  // reloads the selected field
  engine::Task<> Select(uint32_t battleFieldId);
  void ShowField();
  void UpdateTimer();

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<GvGBiddingBattleFieldListView> battleFieldList{this, "battleFieldList"};
  engine::Ref<GvGBiddingBattleFieldDetailView> battleFieldDetail{this, "battleFieldDetail"};
  engine::Ref<GvGBiddingBattleFieldBidLogView> battleFieldBidLog{this, "battleFieldBidLog"};

  std::shared_ptr<GvGBiddingArg> arg;
  std::shared_ptr<GvGBidding> bidding;
};

}  // namespace gvg
