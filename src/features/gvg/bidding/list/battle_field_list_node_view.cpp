/*
 * Draws one battle field, either as a row of the list or as the field above it. Setup() writes
 * what changes with a reload and remembers the field. UpdateTimer() then rewrites the part that
 * depends on the time, and reads the battle and holder labels that Setup() has set.
 */
#include "features/gvg/bidding/list/battle_field_list_node_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"

namespace gvg {

using app::Term;

void GvGBiddingBattleFieldListNodeView::Setup(const GvGBidding& bidding, const GvGBiddingBattleFieldData& field,
                                              bool isPickup) {
  // Points into the bidding data, which must outlive this view's use of it.
  data = &field;
  rarity->SetRarity(field.rarity);
  picture->SetAssetPath(std::to_string(field.iconResourceId));
  battleFieldName->SetText(field.battleFieldName);
  // The label and the amount below must test the same condition. Without a bid they show the
  // amount at which bidding starts.
  labelValue->SetText(field.bid ? Term("Gvg/FinalBidAmountLabel") : Term("Gvg/BiddingStartAmount"));
  biddingValue->SetText(
      app::ToCommaString(field.bid ? static_cast<int64_t>(field.bid->bid().value()) : field.minBidValue));

  battleLabel->SetActive(field.isMatching && bidding.Schedule().IsInBattle());
  // Hidden once the field is matched, where the battle label takes over when the battle starts.
  // The effect below stays for as long as the guild holds the field.
  leaderLabel->SetActive(field.isLeader && !field.isMatching);
  leaderEffect->SetActive(field.isLeader);
  if (field.isLeader && field.HasLeader()) {
    const auto& guild = field.bidTop->leader_guild();
    guildSymbolIcon->Load({guild.symbol(), guild.symbol_frame(), guild.symbol_frame_color()});
  }
  // Compares addresses, so the field must be the object inside the bidding data and not a copy.
  // Red marks a selected field on top that the guild doesn't hold.
  const bool isSelected = bidding.Selected() == &field, isRed = isPickup && !field.isLeader;
  selectFrameRed->SetActive(isSelected && isRed);
  selectFrame->SetActive(isSelected && !isRed);
  UpdateTimer(bidding);
}

void GvGBiddingBattleFieldListNodeView::UpdateTimer(const GvGBidding& bidding) {
  // A tick may come before the first Setup().
  if (!data) return;
  const bool isBidding = !data->isLeader && data->isOwnBid && bidding.Schedule().IsInBidding(*data);
  biddingLabel->SetActive(isBidding);
  if (isBidding) biddingRank->SetText(Term("Gvg/OwnPlace", data->ownBidRank));
  // The combat power limit fills the space only if no rank, battle or holder label is shown.
  const bool isRegulated = !isBidding && !battleLabel->IsActive() && !leaderLabel->IsActive();
  regulation->Object().SetActive(isRegulated);
  if (isRegulated)
    regulation->SetText(data->limitCp == 0 ? Term("Gvg/NoLimit")
                                           : Term("Gvg/LimitCp", app::ToCommaString(data->limitCp)));
}

}  // namespace gvg
