#include "features/dungeons/risk/risk_reward_list_dialog.h"

#include "features/dungeons/modes/rules/dungeon_risk_stage.h"
#include "features/dungeons/stages/detail/show_cells.h"
#include "master/queries/dungeons.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"

namespace dungeons {

void RiskRewardListNodeView::Setup(const pmaster::Stage& stage, const pmaster::RiskDungeon& row) {
  riskText->SetText(std::to_string(row.risk()));
  bonusListScrollView->SetDungeonStage(std::make_shared<DungeonRiskStage>(stage, row, DungeonStage::Parts()));
}

rx::Disposable RiskRewardListDialog::Open(const pmaster::Stage& stage) {
  return ui::OpenClosable<RiskRewardListDialog>([&stage](RiskRewardListDialog& view) {
    const auto rows = master::RiskDungeonMaster::FindRiskDungeonByAreaId(stage.area_id());
    ShowCells<RiskRewardListNodeView>(
        *view.scrollView, master::List<pmaster::RiskDungeon>(rows.begin(), rows.end()),
        [&stage](RiskRewardListNodeView& node, const pmaster::RiskDungeon* row) { node.Setup(stage, *row); });
  });
}

}  // namespace dungeons
