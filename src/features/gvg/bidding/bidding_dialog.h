// The dialog in which a guild's leaders bid for a battle field. The digits are the amount above the lowest valid bid.

#pragma once

#include "engine/ui/text.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/gvg/bidding/rules/bid_offer.h"
#include "features/gvg/bidding/rules/bidding.h"
#include "ui/dialogs/closable_dialog.h"

namespace gvg {

// A digit with its buttons, and a comma behind it if a group of three ends.
class GvGBiddingBetNumberBtnView : public engine::Component {
 public:
  void Show(int64_t digit, bool isShown, bool hasComma);
  rx::Observable<int> ObserveTurn() const;  // emits 1 or -1

 private:
  engine::Ref<engine::Button> buttonUp{this, "buttonUp"}, buttonDown{this, "buttonDown"};
  engine::Ref<engine::Text> number{this, "number"}, comma{this, "comma"};
};

class GvGBiddingRollInputValueView : public engine::Component {
 public:
  void SetLimit(int64_t most);
  int64_t Value() const { return value.Value(); }
  rx::Observable<int64_t> ObserveValue() const { return value; }

 private:
  void Created() override;
  void Show(int64_t shown);
  size_t PlaceOf(size_t button) const { return numberButtons.size() - 1 - button; }  // 0 is the lowest digit

  engine::RefList<GvGBiddingBetNumberBtnView> numberButtons{this, "numberButtons", 8};  // from left to right
  int64_t limit = 0;
  rx::ReactiveProperty<int64_t> value;
};

class GvGBiddingBiddingDialogView : public ui::ClosableDialogView<> {
 public:
  // Opens the dialog for the selected field. `changed` is called when the server has answered a bid.
  static engine::Task<> Open(std::shared_ptr<const GvGBidding> bidding, std::function<void()> changed);

 private:
  void Created() override;
  void Setup();
  void ShowOffer();  // the present one
  void FollowOffer();
  void UpdateDispValue(int64_t added);
  engine::Task<> Bid();

  engine::Ref<engine::Text> battleFieldName{this, "battleFieldName"}, bidRemainingTime{this, "bidRemainingTime"};
  engine::Ref<common::GuildSymbolIconView> maxBidGuildSymbolIcon{this, "maxBidGuildSymbolIcon"},
      guildSymbolIcon{this, "guildSymbolIcon"};
  engine::Ref<engine::Text> maxBidGuildName{this, "maxBidGuildName"}, maxBidValue{this, "maxBidValue"};
  engine::Ref<engine::Text> guildDodo{this, "guildDodo"}, commisionValue{this, "commisionValue"},
      bidValue{this, "bidValue"}, enableBidDodo{this, "enableBidDodo"};
  engine::Ref<GvGBiddingRollInputValueView> inputValue{this, "inputValue"};
  engine::Ref<engine::Button> buttonBid{this, "buttonBid"};

  std::shared_ptr<const GvGBidding> bidding;
  const GvGBiddingBattleFieldData* data = nullptr;
  std::function<void()> changed;
  GvGBidOffer offer;
  int64_t requested = 0;
  rx::SerialDisposable pause;  // of the button
};

}  // namespace gvg
