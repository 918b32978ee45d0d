/*
 * Fills one row for each bid on the selected battle field, and a line of text for its phase.
 * UpdateBidLog() takes the bids from the field's bidTop, and MarkOf() derives a row's icon from
 * its place and the schedule. UpdateTimer() rewrites the phase text alone, so it can run between
 * reloads without touching the rows. Setup() must come first and a field must be selected, since
 * these methods dereference Selected().
 */
#include "features/gvg/bidding/field/battle_field_bid_log_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "features/guild/hall/rules/guild_utils.h"

namespace gvg {

using app::Term;
using guild::GuildUtils;
using Mark = GvGBiddingBattleFieldBidLogNodeView::Mark;

void GvGBiddingBattleFieldBidLogNodeView::Setup(const proto::GvgBattleFieldBid& bid, Mark mark) {
  const auto& guild = bid.guild();
  guildSymbolIcon->Load({guild.symbol(), guild.symbol_frame(), guild.symbol_frame_color()});
  guildSymbolIcon->EnableButton(guild.id() != GuildUtils::OwnGuildId());
  guildName->SetText(guild.name());
  guildLv->SetText(Term("Guild/Level", bid.guild_lv()));
  bidValue->SetText(app::ToCommaString(static_cast<int64_t>(bid.bid().value())));
  iconAdvance->SetActive(mark == Mark::Advance);
  iconBattle->SetActive(mark == Mark::Battle);
}

// Marks the two guilds that will fight: the holder and the highest bidder, or without a holder the two highest bidders.
Mark GvGBiddingBattleFieldBidLogView::MarkOf(size_t place) const {
  const auto& field = *bidding->Selected();
  const GvGBiddingSchedule& schedule = bidding->Schedule();
  // On a held field place 1 gets no mark. On a free field it gets one, unless a sole bidder takes
  // the field without a fight.
  const bool goesOn =
      field.HasLeader() ? place == 0 : place < 2 && !field.OnlyBidder() && schedule.IsInBiddingToBattle();
  if (!goesOn) return Mark::None;
  // During the battle isMatching decides, so a field without a fight shows no icon.
  if (!schedule.IsInBattle()) return Mark::Advance;
  return field.isMatching ? Mark::Battle : Mark::None;
}

void GvGBiddingBattleFieldBidLogView::UpdateBidLog() {
  const auto& field = *bidding->Selected();
  // Until bidTop is present the rows stay untouched and just the phase is updated.
  if (field.bidTop) {
    std::vector<Bid> bids;
    // The size before the insertion is the place: the first bid gets 0, the second 1. MarkOf()
    // relies on the highest bid coming first.
    for (const auto& bid : field.bidTop->bid_list()) bids.push_back({bid, bids.size()});
    rootEmpty->SetActive(bids.empty());
    if (!rows) rows.emplace(*scrollList);
    rowSubscriptions.Clear();
    // The last argument is true when the field has changed. After field 3, field 5 compares 3 with
    // 5 and gives true; the next reload of 5 gives false.
    rows->SetList(
        bids, [this](auto& view, const Bid& shown) { view.Setup(shown.bid, MarkOf(shown.place)); },
        [this](auto& view, const Bid&) {
          // The guild is looked up at the tap, so it belongs to the row the view shows then.
          rowSubscriptions << view.ObserveTapGuild().Subscribe(
              [this, &view](auto) { GuildUtils::JumpGuild(rows->GetPair(view)->model.bid.guild().id()); });
        },
        std::exchange(listedField, field.battleFieldId) != field.battleFieldId);
  }
  UpdateTimer();
}

void GvGBiddingBattleFieldBidLogView::UpdateTimer() {
  const auto& field = *bidding->Selected();
  const GvGBiddingSchedule& schedule = bidding->Schedule();
  constexpr const char* kDate = "MM/dd HH:mm:ss";
  std::string text;
  const bool isOver = schedule.IsInBattle() || schedule.IsInInterval(field);
  // This case must come before the battle case, or a field with a sole bidder would read
  // "Gvg/NobodyFights". If no case applies, the text is empty.
  if (const auto* const winner = field.OnlyBidder(); winner && isOver)
    text = Term("Gvg/FallsToOnlyBidder", winner->guild().name());
  else if (schedule.IsInBattle())
    text = Term(field.isMatching ? "Gvg/WarInProgress" : "Gvg/NobodyFights");
  else if (schedule.IsInInterval(field))
    text = Term("Gvg/BattleStartsAt", schedule.Dates().battleStart.ToString(kDate));
  else if (schedule.IsInBidding(field))
    text = Term("Gvg/BiddingEndsAt", field.bidEndDate.ToString(kDate));
  phase->SetText(text);
}

}  // namespace gvg
