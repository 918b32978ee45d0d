// The bids for the selected battle field, and the time left for bidding.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/gvg/bidding/rules/bidding.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/lists/scroll_view.h"

namespace gvg {

// One row of the bid log. It keeps no bid itself, so Setup() has to be called again whenever the
// bid or its mark changes.
class GvGBiddingBattleFieldBidLogNodeView : public engine::Component {
 public:
  // At most one of the two icons is active, and None hides both.
  enum class Mark { None, Advance, Battle };

  void Setup(const proto::GvgBattleFieldBid& bid, Mark mark);
  rx::Observable<rx::Unit> ObserveTapGuild() const { return guildSymbolIcon->ObserveOnTapButton(); }

 private:
  engine::Ref<common::GuildSymbolIconView> guildSymbolIcon{this, "guildSymbolIcon"};
  engine::Ref<engine::Text> guildName{this, "guildName"}, guildLv{this, "guildLv"}, bidValue{this, "bidValue"};
  engine::Ref<engine::SceneObject> iconAdvance{this, "iconAdvance"}, iconBattle{this, "iconBattle"};
};

// Needs Setup() before either update. UpdateBidLog() ends with UpdateTimer(), so a caller with new
// bids needs just the former.
class GvGBiddingBattleFieldBidLogView : public engine::Component {
 public:
  void Setup(std::shared_ptr<const GvGBidding> value) { bidding = std::move(value); }
  void UpdateBidLog();
  void UpdateTimer();
  rx::Observable<rx::Unit> ObserveTapReload() const { return buttonReload->ObserveClick(); }

 private:
  // Holds its own copy of the message, so a row stays valid when a reload replaces the field's
  // bidTop.
  struct Bid {
    proto::GvgBattleFieldBid bid;
    // Counts from 0 in the order of the server's list.
    size_t place;
  };
  GvGBiddingBattleFieldBidLogNodeView::Mark MarkOf(size_t place) const;

  engine::Ref<engine::SceneObject> rootEmpty{this, "rootEmpty"};
  engine::Ref<ui::VerticalScrollView> scrollList{this, "scrollList"};
  engine::Ref<engine::Text> phase{this, "phase"};
  engine::Ref<engine::Button> buttonReload{this, "buttonReload"};

  std::shared_ptr<const GvGBidding> bidding;
  // Empty until UpdateBidLog() first finds a bidTop, even one without bids.
  std::optional<ui::ScrollListController<GvGBiddingBattleFieldBidLogNodeView, Bid>> rows;
  rx::CompositeDisposable rowSubscriptions;  // disposed with the shown list
  uint32_t listedField = 0;                  // the list keeps its place while it is for the same field
};

}  // namespace gvg
