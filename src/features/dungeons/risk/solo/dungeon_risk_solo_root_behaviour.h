// "dungeon_risk_solo": the risk dungeon for one player. During a ranking event it also ranks the players of an area by
// the points that their wins earned.

#pragma once

#include <map>

#include "features/battle/results/requests/time_attack_ranking.h"
#include "features/dungeons/risk/dungeon_risk_screen.h"

namespace dungeons {

class DungeonRiskSoloRootBehaviour : public DungeonRiskScreen {
 public:
  DungeonRiskSoloRootBehaviour()
      : DungeonRiskScreen({.type = DungeonType::RiskSolo, .order = AreaOrder::ClosingLast}) {}
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void Created() override;
  void ShowArea(const AreaPtr& area) override;
  engine::Task<battle::TimeAttackRanking> GetRanking(uint32_t areaId);
  engine::Task<> ShowOwnRank(uint32_t areaId);
  engine::Task<> OpenRanking();

  engine::Ref<engine::Button> boostEquipmentButton{this, "boostEquipmentButton"};
  engine::Ref<engine::Button> pointLevelDifficultyButton{this, "pointLevelDifficultyButton"};
  engine::Ref<engine::Text> pointLevelDifferenceText{this, "PointLevelDifferenceText"};  // points for the next win

  engine::Ref<engine::SceneObject> rankingRoot{this, "InforRankDetailObj"};  // only during a ranking event
  engine::Ref<engine::Text> playerPoint{this, "playerPoint"}, playerRank{this, "playerRank"};
  engine::Ref<engine::Button> rankingButton{this, "rankingButton"}, rankingRewardButton{this, "rankingRewardButton"};

  std::map<uint32_t, battle::TimeAttackRanking> rankings;  // by area
};

}  // namespace dungeons
