// Shows the latest past battle, and the earlier ones in a list.

#pragma once

#include "engine/ui/text.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/gvg/bidding/rules/battle_history.h"
#include "proto/gvg.pb.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/lists/scroll_view.h"

namespace gvg {

class GvGBiddingBattleFieldHistoryContentView : public engine::Component {
 public:
  void Setup(const GvGHistorySide& side);

 private:
  engine::Ref<common::GuildSymbolIconView> guildSymbolIcon{this, "guildSymbolIcon"};
  engine::Ref<engine::Text> guildName{this, "guildName"}, guildLv{this, "guildLv"}, score{this, "score"},
      share{this, "share"};
  engine::Ref<engine::SceneObject> isLeader{this, "isLeader"}, winner{this, "winner"}, loser{this, "loser"};
};

class GvGBiddingBattleFieldHistoryNodeView : public engine::Component {
 public:
  void Setup(const proto::GvgHistory& battle, const std::array<GvGHistorySide, 2>& sides);

 private:
  engine::Ref<engine::Text> date{this, "date"};
  engine::Ref<GvGBiddingBattleFieldHistoryContentView> guild1{this, "guild1"}, guild2{this, "guild2"};
};

class GvGBiddingBattleFieldHistoryView : public engine::Component {
 public:
  // `histories` has the server's order, the latest first.
  void ResetList(const std::vector<proto::GvgHistory>& histories);

 private:
  engine::Ref<engine::SceneObject> rootEmpty{this, "rootEmpty"}, rootList{this, "rootList"};
  engine::Ref<GvGBiddingBattleFieldHistoryNodeView> lastHistory{this, "lastHistory"};
  engine::Ref<ui::VerticalScrollView> scrollList{this, "scrollList"};
  std::optional<ui::ScrollListController<GvGBiddingBattleFieldHistoryNodeView, proto::GvgHistory>> rows;
};

}  // namespace gvg
