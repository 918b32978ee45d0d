#include "features/guild/gve/dialogs/gve_top_ranking_reward_dialog.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/ui/text.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/dungeons/stages/detail/show_cells.h"
#include "features/guild/gve/rules/gve_rankings.h"
#include "master/look_up.h"
#include "pmaster/dungeon.pb.h"

namespace guild {

using app::Term;
using app::ToCommaString;
using common::BonusFactory;

void GvETopRankingRewardNodeView::SetRewardNode(const pmaster::RankingReward* row) {
  conditionText->SetText(row->upper() == row->lower() ? Term("Guild/RankingNumberText", ToCommaString(row->upper()))
                                                      : Term("Guild/RankingNumberRangeText",
                                                             ToCommaString(row->upper()), ToCommaString(row->lower())));
  bonusListView->OpenDetailsOnTap();
  bonusListView->SetBonuses(BonusFactory::CreateListByGroupID(row->reward_group_id(), BonusFactory::ListType::Hatena));
}

rx::Disposable GvETopRankingRewardDialogView::Open(uint32_t gveId) {
  return ui::OpenClosable<GvETopRankingRewardDialogView>([gveId](GvETopRankingRewardDialogView& view) {
    std::vector<ui::TabNodePtr> tabs;
    for (const auto& [name, rankingId] :
         {std::pair(Term("GvE/Guild"), kGvEGuildRanking), std::pair(Term("GvE/Individual"), kGvEPersonalRanking)}) {
      tabs.push_back(std::make_shared<ui::TabButtonGroupNode>(name));
      view.subscriptions << tabs.back()->onSelect.Subscribe(
          [&view, gveId, rankingId = rankingId](auto) { view.ShowRewards(gveId, rankingId); });
    }
    view.upperTabButtonGroup->Setup(tabs);
    view.upperTabButtonGroup->SelectNode(0);
  });
}

void GvETopRankingRewardDialogView::ShowRewards(uint32_t gveId, uint32_t rankingId) {
  using pmaster::RankingReward;
  const auto rows = master::AllWith<&RankingReward::gve_id, &RankingReward::ranking_type>(gveId, rankingId);
  dungeons::ShowCells<GvETopRankingRewardNodeView>(*scrollView, master::List<RankingReward>(rows.begin(), rows.end()),
                                                   &GvETopRankingRewardNodeView::SetRewardNode);
}

}  // namespace guild
