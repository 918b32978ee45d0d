#include "features/dungeons/risk/solo/dungeon_risk_solo_dialogs.h"

#include "app/text/number_text.h"
#include "features/battle/results/time_attack/time_attack_ranking_dialog.h"
#include "features/dungeons/stages/detail/show_cells.h"
#include "master/queries/dungeons.h"
#include "pmaster/dungeon.pb.h"

namespace dungeons {

using app::ToCommaString;
using battle::TimeAttackRankingPlayer;

rx::Disposable DungeonRiskSoloRankingDialog::Open(const battle::TimeAttackRanking& ranking) {
  return ui::OpenClosable<DungeonRiskSoloRankingDialog>([&ranking](DungeonRiskSoloRankingDialog& view) {
    view.playerRank->SetText(ToCommaString(ranking.rank));
    view.playerPoint->SetText(ToCommaString(ranking.time));
    ShowCells<battle::TimeAttackRankingNodeView>(*view.scrollView, ranking.players,
                                                 [](auto& node, const TimeAttackRankingPlayer& player) {
                                                   node.Set(player, ToCommaString(static_cast<int64_t>(player.time)));
                                                 });
  });
}

void DungeonRiskSoloPointLevelDifferenceNode::SetData(const pmaster::RiskDungeon* row) {
  riskText->SetText(std::to_string(row->risk()));
  pointText->SetText(ToCommaString(row->point()));
}

rx::Disposable DungeonRiskSoloPointLevelDifferenceDialog::Open(uint32_t areaId) {
  return ui::OpenClosable<DungeonRiskSoloPointLevelDifferenceDialog>([areaId](auto& view) {
    const auto rows = master::RiskDungeonMaster::FindRiskDungeonByAreaId(areaId);
    ShowCells<DungeonRiskSoloPointLevelDifferenceNode>(*view.scrollView,
                                                       master::List<pmaster::RiskDungeon>(rows.begin(), rows.end()),
                                                       &DungeonRiskSoloPointLevelDifferenceNode::SetData);
  });
}

}  // namespace dungeons
