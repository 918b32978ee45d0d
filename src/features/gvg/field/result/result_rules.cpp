#include "features/gvg/field/result/result_rules.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "features/gvg/war/rules/war.h"

namespace gvg {
namespace {

using app::Term;

template <class Key>
void SortBy(std::vector<WarResult::Contribution>& rows, Key key, bool isDescending) {
  if (isDescending) {
    std::ranges::stable_sort(rows, std::ranges::greater(), key);
  } else {
    std::ranges::stable_sort(rows, std::ranges::less(), key);
  }
}

}  // namespace

// If the server names no winner, the higher score wins, and a draw is a defeat.
bool HasWon(const WarResult& result, eTeam own) {
  if (result.winner != eTeam::None) return result.winner == own;
  const auto [red, blue] = result.scores;
  return own == eTeam::Red ? red > blue : blue > red;
}

std::string ResultCondition(const WarResult& result, const War& war, eTeam own) {
  const bool isWin = HasWon(result, own);
  switch (result.reason) {
    case eWarEndReason::BreakFortress:
      return isWin ? Term("Gvg/ResultWinFortress") : Term("Gvg/ResultLoseFortress");
    case eWarEndReason::TimeUpDefault:
      return isWin ? Term("Gvg/ResultWinTimeupDefault") : Term("Gvg/ResultLoseTimeupDefault");
    case eWarEndReason::TimeUp:
      return isWin ? Term("Gvg/ResultWinBattleScore") : Term("Gvg/ResultLoseBattleScore");
    default:
      return Term("Gvg/ResultSurrender", war.TeamOf(isWin ? Opponent(own) : own).guildInfo.name);
  }
}

// The lead in relation to the average score. It is full if the other side has scored next to nothing.
float LeadShare(int32_t score, int32_t otherScore) {
  const int64_t higher = std::max(score, otherScore), average = (int64_t{score} + otherScore) / 2;
  if (higher <= average) return 0;
  return average <= 0 ? 1 : std::min(1.f, static_cast<float>(higher - average) / static_cast<float>(average));
}

void RankingOrder::OnSort(SortType next) {
  if (type != next) {
    *this = {next, false};
  } else if (isDescending) {
    *this = {};
  } else {
    isDescending = true;
  }
}

std::vector<WarResult::Contribution> RankingOrder::Apply(std::vector<WarResult::Contribution> rows) const {
  using Row = WarResult::Contribution;
  if (type == SortType::Rank) SortBy(rows, &Row::rank, isDescending);
  if (type == SortType::PlayerName) SortBy(rows, &Row::name, isDescending);
  if (type == SortType::Contribution) SortBy(rows, &Row::points, isDescending);
  if (type == SortType::Guild) SortBy(rows, &Row::team, isDescending);
  return rows;
}

}  // namespace gvg
