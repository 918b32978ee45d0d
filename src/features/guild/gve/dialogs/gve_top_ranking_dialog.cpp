#include "features/guild/gve/dialogs/gve_top_ranking_dialog.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "features/guild/gve/rules/gve_rankings.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "features/social/rankings/requests/load_ranking.h"

namespace guild {

using app::Term;
using social::RankingRow;

rx::Disposable GvETopRankingDialogView::Open() {
  return ui::OpenClosable<GvETopRankingDialogView>([](GvETopRankingDialogView& view) {
    std::vector<ui::TabNodePtr> tabs;
    for (size_t i = 0; i < view.rankings.size(); ++i) {
      tabs.push_back(std::make_shared<ui::TabButtonGroupNode>(view.rankings[i].name));
      view.subscriptions << tabs.back()->onSelect.Subscribe([&view, i](auto) { view.ChangeRanking(i); });
    }
    view.upperTabButtonGroup->Setup(tabs);
    view.upperTabButtonGroup->SelectNode(0);
  });
}

void GvETopRankingDialogView::Created() {
  InformationDialogView::Created();
  rankings = {{kGvEGuildRanking, true, Term("GvE/RankingTabGuildAll")},
              {kGvEPersonalRanking, false, Term("GvE/RankingTabPersonalAll")}};
  RunOn(rx::Observable<RankingRow>(taps), [this](const RankingRow& row) { return OpenRow(row); });
}

void GvETopRankingDialogView::ChangeRanking(size_t index) {
  rankings[shown].position = rankingScrollList->GetContentPosition();
  shown = index;
  ShowData();
  auto& loading = rankings[index].loading;
  if (loading && !loading.HasFailed()) return;
  loading = Load(index);
  Run(loading);
}

engine::Task<> GvETopRankingDialogView::Load(size_t index) {
  constexpr uint32_t kLimit = 100;
  auto data = co_await social::LoadRankingAsync(rankings[index].id, kLimit, rankings[index].isOfGuilds);
  rankings[index].data = std::move(data);
  rankings[index].position = {};
  if (shown == index) ShowData();
}

void GvETopRankingDialogView::ShowData() {
  const auto& ranking = rankings[shown];
  myRankText->SetText(ranking.data.myRank.rank == 0
                          ? "-"
                          : app::ToCommaString(ranking.data.myRank.rank) + Term("Ranking/Place").ToString());
  myRankValue->SetText(app::ToCommaString(static_cast<int64_t>(ranking.data.myRank.score)));

  const auto update = [this, index = shown](engine::SceneObject& cell, int row) {
    auto& view = *cell.Get<social::RankingListNodeView>();
    view.Set(rankings[index].data.ranking[static_cast<size_t>(row)], Term("GvE/SubjugationPtLabel"));
    view.OnTap([this](const RankingRow& tapped) { taps.OnNext(tapped); });
  };
  rankingScrollList->UseCells<social::RankingListNodeView>();
  rankingScrollList->ResetList(static_cast<int>(ranking.data.ranking.size()), update, {}, true);
  rankingScrollList->MoveToTargetPosition(ranking.position);
}

engine::Task<> GvETopRankingDialogView::OpenRow(RankingRow row) {
  if (row.player) co_return co_await social::PlayerProfileDialogLauncher::Launch(row.player->player->player_id());
  GuildUtils::JumpGuild(row.guild->guild_id());
}

}  // namespace guild
