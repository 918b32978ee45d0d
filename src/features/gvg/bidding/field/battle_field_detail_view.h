// The selected battle field: its holder, its rewards, and the button to bid for it or to enter the battle.

#pragma once

#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/common/icons/rarity_mark_view.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/gvg/bidding/battle_history_view.h"
#include "features/gvg/bidding/rules/bidding.h"
#include "features/gvg/bidding/rules/bidding_action.h"
#include "features/home/hub/login_bonus/login_bonus_board_view.h"
#include "ui/controls/text_button.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace gvg {

class GvGBiddingBattleFieldDetailView : public engine::Component {
 public:
  // Loads and shows the player's guild and the selected field.
  using Reload = std::function<engine::Task<>()>;

  void Setup(std::shared_ptr<GvGBidding> bidding, Reload reload);
  void UpdateDetail();
  void UpdateTimer();
  // Requests the selected field's past battles if they are shown.
  engine::Task<> ReloadHistory();

 private:
  using Field = GvGBiddingBattleFieldData;

  void ShowLeader(const Field& field);
  void ShowRewards(const Field& field);

  engine::Task<> Act();
  engine::Task<> Bid();
  engine::Task<> Enter();
  engine::Task<> Resign();
  engine::Task<> LoadHistory(uint32_t battleFieldId);
  engine::Task<> ToggleHistory();

  engine::Ref<common::RarityMarkViewLight> rarity{this, "rarity"};
  engine::Ref<engine::Text> battleFieldName{this, "battleFieldName"},
      textLimitCombatPower{this, "textLimitCombatPower"};

  engine::Ref<engine::SceneObject> rootEmptyLeader{this, "rootEmptyLeader"}, rootLeader{this, "rootLeader"},
      leaderInBattleIcon{this, "leaderInBattleIcon"};
  engine::Ref<common::GuildSymbolIconView> guildSymbolIcon{this, "guildSymbolIcon"};
  engine::Ref<engine::Text> guildName{this, "guildName"}, guildLv{this, "guildLv"};
  engine::Ref<engine::Button> buttonAbandon{this, "buttonAbandon"}, buttonHistory{this, "buttonHistory"},
      buttonGuildShop{this, "buttonGuildShop"};
  engine::RefList<home::LoginBonusView> rewards{this, "rewards", 7};
  engine::Ref<common::BonusIconListView> specialRewards{this, "specialRewards"};
  engine::Ref<ui::TextButton> buttonAction{this, "buttonAction"};

  // The details slide away while the history is shown.
  engine::Ref<ui::TweenInvokerForWindow> details{this, "details"};
  engine::Ref<GvGBiddingBattleFieldHistoryView> battleFieldHistory{this, "battleFieldHistory"};

  std::shared_ptr<GvGBidding> bidding;
  Reload reload;
  GvGBiddingAction action;
  bool showsHistory = false;
};

}  // namespace gvg
