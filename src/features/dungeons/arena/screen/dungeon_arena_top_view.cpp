/*
 * Turns the values it is given into the texts, icons and gauge of the arena's first page. Each
 * setter writes its own part and stores nothing, so they can be called in any order and repeated
 * when a value changes. In the other direction, clicks on the rankers' icons are gathered into one
 * stream for the owner.
 */
#include "features/dungeons/arena/screen/dungeon_arena_top_view.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/values/rounding.h"
#include "ui/dialogs/show_rows.h"

namespace dungeons {

using app::Term;
using app::ToCommaString;

// With 1250 points of 2000 the gauge stands at 1250 of 2000 and the text names the 750 that
// remain.
void DungeonArenaRankGaugeView::SetPoints(uint32_t now, uint32_t required) {
  nowPointText->SetText(ToCommaString(now));
  requiredPointText->SetText(ToCommaString(required));
  pointGauge->SetMax(static_cast<float>(required));
  pointGauge->SetValue(static_cast<float>(now));
  remainPointView->SetActive(now < required);
  // The subtraction is unsigned and would wrap to a huge number if now were above required, so it
  // is done under this condition.
  if (now < required) remainPointText->SetText(Term("Dungeon/ArenaPointsToNextRank", required - now));
}

void DungeonArenaTopView::Created() {
  for (const auto& ranker : rankerList) {
    subscriptions << ranker->ObserveIconClick().Subscribe(
        [this](const auto& player) { rankerIconClick.OnNext(player); });
  }
}

void DungeonArenaTopView::SetRank(const DungeonArenaRankModel& model) {
  arenaRankGaugeView->SetPoints(model.NowArenaRankPoint(), model.RequireArenaRankPoint());
  const auto* const now = model.NowArenaRankDetail();
  // Without a detail the gauge is already up to date, while the icon, the name and the bonus stay
  // as they were.
  if (!now) return;
  rankIconView->SetRank(now->rank);
  arenaRankNameText->SetText(Term("Dungeon/ConditionRank", now->rank));
  // The fraction is cut off, not rounded: 1234.9 is shown as +1,234.
  totalBuffStatusText->SetText("+" + ToCommaString(engine::TruncateTo<uint32_t>(now->TotalBuffStatus())));
}

void DungeonArenaTopView::SetUserData(const DungeonArenaUserData& userData) {
  arenaPointText->SetText(ToCommaString(userData.totalArenaPoint));
  dailyArenaPointText->SetText(ToCommaString(userData.dailyArenaPoint));
  weeklyArenaPointText->SetText(ToCommaString(userData.weeklyArenaPoint));
  maxConsecutiveWinText->SetText(ToCommaString(userData.maxConsecutiveWin));
}

void DungeonArenaTopView::SetTeam(const DungeonArenaTeam& team) {
  playerDeckNameText->SetText(team.deckName);
  playerJob->Setup(team.jobId, team.jobLevel);
}

void DungeonArenaTopView::SetSeason(const proto::ArenaSeasonResponse& seasons) {
  const auto& current = seasons.current_season();
  // A season id of 0 means that none is running. The dates are then hidden and not parsed.
  const bool isDuringSeason = current.id() != 0;
  titleSeasonText->SetText(isDuringSeason ? Term("Ranking/SeasonName", current.id()) : Term("Ranking/EndOfSeason"));
  duringSeasonText->Object().SetActive(isDuringSeason);
  if (isDuringSeason) {
    using app::AppDateTime;
    duringSeasonText->SetText(AppDateTime::ParseDateTimeText(current.open_date()) + " 〜 " +
                              AppDateTime::ParseDateTimeText(current.close_date()));
  }
}

void DungeonArenaTopView::SetRanking(const std::optional<DungeonArenaMyRanking>& mine) {
  constexpr float kBestShown = 0.01f;
  const bool isRanked = mine && mine->IsInRanking();
  rankingText->SetText(isRanked ? ToCommaString(mine->order) : "-");
  // The rate is a fraction, so 0.25 becomes 25%. Anything below 0.01 is raised to it: 0.004 reads
  // 1% and not 0%.
  rankingRateText->SetText(isRanked ? engine::Format("{0:0%}", std::max(mine->orderRate, kBestShown)) : "-");
}

void DungeonArenaTopView::SetRankers(const DungeonArenaRankers& rankers) { ui::ShowRows(rankerList, rankers); }

}  // namespace dungeons
