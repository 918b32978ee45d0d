/*
 * Writes ranking rows into a fixed set of row views. Prepare hides them all, and UpdateRanking
 * fills as many as there are rows, each of which shows itself in SetRanking.
 */
#include "features/battle/hud/ranking/damage_ranking_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/ui/theme.h"
#include "realtime/messages/raid_stats_response.h"

namespace battle {

using realtime::messages::RankingRow;

void DamageRankRow::SetRanking(const RankingRow& row) {
  rank->SetText(std::to_string(row.rank) + app::Term("Ranking/Place").ToString());
  name->SetText(row.name);
  score->SetText(app::ToCommaString(row.score));
  // The player's own row stands out by its colour. All three texts are set each time, because a
  // row view is reused for different players.
  const engine::Color color = engine::ThemeColor(row.isSelf ? "warning" : "text");
  for (engine::Text* const text : {rank.Get(), name.Get(), score.Get()}) text->SetColor(color);
  SetActive(true);
}

void DamageRankingView::Prepare() {
  SetActive(false);
  for (const auto row : rankings) row->SetActive(false);
}

void DamageRankingView::UpdateRanking(const std::vector<RankingRow>& rows) {
  SetActive(!rows.empty());
  const size_t shown = std::min(rows.size(), rankings.size());
  for (size_t i = 0; i < shown; ++i) rankings[i]->SetRanking(rows[i]);
  // If the player's own rank is too low for the list, it replaces the last row.
  const auto own = std::ranges::find(rows, true, &RankingRow::isSelf);
  // With 5 row views and the player at index 7, the view at index 4 shows the player instead. At
  // index 3 the player is already visible and nothing is replaced.
  if (shown > 0 && own != rows.end() && own - rows.begin() >= std::ssize(rankings))
    rankings[shown - 1]->SetRanking(*own);
}

int DamageRankingView::GetActiveNum() const {
  int count = 0;
  for (const auto row : rankings) count += row->Object().IsActive() ? 1 : 0;
  return count;
}

}  // namespace battle
