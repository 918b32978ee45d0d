#include "features/battle/results/pages/point_pages.h"

#include "app/text/localized_format_string.h"
#include "engine/task/waits.h"
#include "features/battle/results/widgets/number_format.h"
#include "features/social/lobby/rules/relief_point_util.h"
#include "master/look_up.h"
#include "master/queries/dungeons.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"

namespace battle {

PageFlow RiskPage::Setup(const BattleResultModel& model) {
  const uint32_t before = model.clear.before().risk(), after = model.clear.after().risk();
  beforeRiskLabel->SetText(std::to_string(before));
  afterRiskLabel->SetText(std::to_string(after));
  riskUpObject->SetActive(before < after);
  return {};
}

PageFlow RankEventPage::Setup(const BattleResultModel& model) {
  const auto stage = master::Find<pmaster::Stage>(model.clear.stage_id());
  const auto risk = master::RiskDungeonMaster::FindRiskDungeonByRisk(stage->area_id(), model.clear.before().risk());
  const auto& points = model.clear.risk_dungeon_point();
  clearDungeonPointText->SetText(risk ? Separated(risk->point()) : "-");
  memberBonusPointText->SetText(Separated(points.member()));
  clearTimePointText->SetText(Separated(points.time()));
  rareWaveBonusPointText->SetText(Separated(points.wave()));
  totalPointText->SetText(Separated(points.total()));
  return PageFlow::OwnScreenIf(true);
}

PageFlow MonsterKillPointsPage::Setup(const BattleResultModel& model) {
  const auto& points = model.clear.gve_point();
  hasLeaderBonus = points.leader_bonus() != 0;
  assultOrderIcon->SetActive(points.assult_order_point() != 0);
  monsterPointLabel->SetText(Separated(points.monster_point()));
  leaderBonusLabel->SetText(Separated(points.leader_bonus()));
  timeBonusLabel->SetText(Separated(points.time_bonus()));
  boostBonusLabel->SetText(Separated(points.boost_bonus()));
  totalPointsLabel->SetText(Separated(points.total_point()));
  return PageFlow::OwnScreenIf(model.HasGvEResult());
}

engine::Task<> MonsterKillPointsPage::Reveal() {
  constexpr double kRowWait = 0.1, kTotalWait = 0.3;
  for (const auto* label : {&monsterPointLabel, &leaderBonusLabel, &timeBonusLabel, &boostBonusLabel}) {
    if (label == &leaderBonusLabel && !hasLeaderBonus) continue;
    (*label)->Object().Parent()->SetActive(true);
    co_await engine::Seconds(kRowWait);
  }
  co_await engine::Seconds(kTotalWait);
  totalContainer->SetActive(true);
}

PageFlow ReliefPointPage::Setup(const BattleResultModel& model) {
  using social::ReliefPointUtil;
  const auto& relief = model.clear.relief();
  beginnerObj->SetActive(relief.beginner_count() != 0);
  beginnerPoint->SetText(
      app::Term("BattleResult/PointsEach", ReliefPointUtil::GetBeginnerReliefPoint(), relief.beginner_count()));
  leaderFirstClearObj->SetActive(relief.is_first_clear());
  leaderFirstClearPoint->SetText("+" + Separated(ReliefPointUtil::GetFirstClearPoint()));
  return PageFlow::OwnScreenIf(model.HasReliefPoint());
}

}  // namespace battle
