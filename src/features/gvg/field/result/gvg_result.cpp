#include "features/gvg/field/result/gvg_result.h"

#include <algorithm>

#include "audio/bgm_helper.h"
#include "engine/text/format.h"
#include "engine/tween/tween.h"
#include "engine/ui/rect_transform.h"
#include "features/gvg/field/client_const.h"
#include "features/gvg/field/result/gvg_timeline_dialog.h"
#include "features/gvg/session/war_sgl.h"

namespace gvg {
namespace {

// In the order of the column headers.
constexpr SortType kColumns[] = {SortType::Rank, SortType::Guild, SortType::PlayerName, SortType::Contribution};

}  // namespace

void ContributionRankView::Setup(const WarResult::Contribution& row) {
  playerFrame->SetActive(row.playerId == WarSgl::Instance().playerId);
  rankText->SetText(std::to_string(row.rank));
  const auto badge = static_cast<size_t>(std::clamp(row.rank, 1, static_cast<int>(rankBackgrounds.size()))) - 1;
  for (size_t i = 0; i < rankBackgrounds.size(); ++i) rankBackgrounds[i]->SetActive(i == badge);
  playerNameLabel->SetText(row.name);
  contributionLabel->SetText(engine::Format("{0:#,0}", row.points));
  guildSymbolIconView->Load(WarSgl::Instance().GetWar()->TeamOf(row.team).guildInfo);
}

void ContributionRankView::Show(double delay) {
  constexpr float kFrom = 1400;  // the width of the list, which clips the row
  engine::Tween::FromTo(kFrom, 0.f, 0.3, [this](float x) { line->Rectangle().SetAnchoredPosition({x, 0}); })
      .SetTarget(this)
      .SetDelay(delay)
      .SetEase(engine::Ease::OutCubic)
      .Play();
}

void SortArrow::Show(const RankingOrder& order, SortType type) {
  const bool isSorted = order.type == type;
  arrowDefault->SetActive(!isSorted);
  arrowAscending->SetActive(isSorted && !order.isDescending);
  arrowDescending->SetActive(isSorted && order.isDescending);
}

void GvgResult::Created() {
  rows.emplace(*content);
  for (size_t i = 0; i < heads.size(); ++i) {
    subscriptions << heads[i]->ObserveClick().Subscribe([this, i](auto) {
      order.OnSort(kColumns[i]);
      ShowRanking();
    });
  }
  subscriptions << timelineButton->ObserveClick().Subscribe([this](auto) { GvgTimelineDialog::Open(*result); });
}

void GvgResult::ShowResult(const WarResult& shown) {
  constexpr int kWinMusic = 59, kLoseMusic = 61, kWinSe = 22, kLoseSe = 23;
  result = shown;
  const auto& own = WarSgl::Instance();
  const eTeam side = own.GetPlayer()->team;
  const bool isWin = HasWon(shown, side);
  winObj->SetActive(isWin);
  loseObj->SetActive(!isWin);
  resultCondition->SetText(ResultCondition(shown, *own.GetWar(), side));
  const bool isRed = side == eTeam::Red;
  playerScore->SetText(engine::Format("{0:#,0}", isRed ? shown.scores.red : shown.scores.blue));
  playerScore->SetColor(HpColor(side));
  opponentScore->SetText(engine::Format("{0:#,0}", isRed ? shown.scores.blue : shown.scores.red));
  opponentScore->SetColor(HpColor(Opponent(side)));
  audio::BgmHelper::Play(isWin ? kWinMusic : kLoseMusic);
  audio::Sound::Instance().PlayInBuildSE(isWin ? kWinSe : kLoseSe);
  Object().SetActive(true);
  ShowRanking([delay = 0.0](ContributionRankView& row, const auto&) mutable {
    constexpr double kBetweenRows = 0.06;
    row.Show(delay);
    delay += kBetweenRows;
  });
}

void GvgResult::ShowRanking(const Rows::NodeCallback& created) {
  for (size_t i = 0; i < heads.size(); ++i) heads[i]->Show(order, kColumns[i]);
  rows->SetList(order.Apply(result->contributions), &ContributionRankView::Setup, created, true);
}

}  // namespace gvg
