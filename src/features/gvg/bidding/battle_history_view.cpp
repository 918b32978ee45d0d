#include "features/gvg/bidding/battle_history_view.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"

namespace gvg {

void GvGBiddingBattleFieldHistoryContentView::Setup(const GvGHistorySide& side) {
  guildSymbolIcon->Load(side.symbol);
  guildName->SetText(side.name);
  guildLv->SetText(app::Term("Guild/Level", side.level));
  score->SetText(app::ToCommaString(static_cast<int64_t>(side.score)));
  share->SetText(side.share + " %");
  isLeader->SetActive(side.isLeader);
  winner->SetActive(side.isWinner);
  loser->SetActive(!side.isWinner);
}

void GvGBiddingBattleFieldHistoryNodeView::Setup(const proto::GvgHistory& battle,
                                                 const std::array<GvGHistorySide, 2>& sides) {
  date->SetText(app::AppDateTime::ParseDateTime(battle.start_battle_date()).ToString("yyyy/MM/dd"));
  guild1->Setup(sides[0]);
  guild2->Setup(sides[1]);
}

void GvGBiddingBattleFieldHistoryView::ResetList(const std::vector<proto::GvgHistory>& histories) {
  rootEmpty->SetActive(histories.empty());
  rootList->SetActive(!histories.empty());
  if (!rows) rows.emplace(*scrollList);
  if (histories.empty()) return rows->ClearList();
  lastHistory->Setup(histories.front(), SidesOf(histories.front()));
  rows->SetList(
      {histories.begin() + 1, histories.end()},
      [](auto& row, const proto::GvgHistory& battle) { row.Setup(battle, SidesOf(battle)); }, {}, true);
}

}  // namespace gvg
