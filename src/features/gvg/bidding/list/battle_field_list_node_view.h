// A battle field in the list, with the highest bid and whether the player's guild holds it, bids for it or fights for
// it.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/common/icons/rarity_mark_view.h"
#include "features/gvg/bidding/rules/bidding.h"
#include "ui/images/asset_bundle_image.h"

namespace gvg {

// Serves both the list and the field above it, told apart by isPickup. Setup() must be repeated
// after a reload, because UpdateTimer() doesn't refresh the amount, the frames or the battle and
// holder labels.
class GvGBiddingBattleFieldListNodeView : public engine::Component {
 public:
  // The view keeps the address of the field, so never pass a temporary.
  void Setup(const GvGBidding& bidding, const GvGBiddingBattleFieldData& field, bool isPickup);
  // Does nothing before Setup(). It changes just the guild's rank and the combat power limit.
  void UpdateTimer(const GvGBidding& bidding);
  rx::Observable<rx::Unit> ObserveTap() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<common::RarityMarkViewLight> rarity{this, "rarity"};
  engine::Ref<ui::AssetBundleImage> picture{this, "picture"};
  engine::Ref<engine::Text> battleFieldName{this, "battleFieldName"}, labelValue{this, "labelValue"},
      biddingValue{this, "biddingValue"}, biddingRank{this, "biddingRank"}, regulation{this, "regulation"};
  engine::Ref<engine::SceneObject> battleLabel{this, "battleLabel"}, leaderLabel{this, "leaderLabel"},
      biddingLabel{this, "biddingLabel"}, leaderEffect{this, "leaderEffect"};
  engine::Ref<common::GuildSymbolIconView> guildSymbolIcon{this, "guildSymbolIcon"};
  engine::Ref<engine::SceneObject> selectFrame{this, "selectFrame"}, selectFrameRed{this, "selectFrameRed"};
  // Not owned; null until Setup().
  const GvGBiddingBattleFieldData* data = nullptr;
};

}  // namespace gvg
