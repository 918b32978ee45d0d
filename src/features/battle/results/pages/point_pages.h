// Pages with the points of particular contents.

#pragma once

#include "features/battle/results/pages/battle_result_page.h"

namespace battle {

// A risk dungeon's risk level before and after the battle.
class RiskPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::Ref<engine::Text> beforeRiskLabel{this, "beforeRiskLabel"};
  engine::Ref<engine::Text> afterRiskLabel{this, "afterRiskLabel"};
  engine::Ref<engine::SceneObject> riskUpObject{this, "riskUpObject"};
};

// The points of a risk dungeon's ranking event.
class RankEventPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::Ref<engine::Text> clearDungeonPointText{this, "clearDungeonPointText"};
  engine::Ref<engine::Text> memberBonusPointText{this, "memberBonusPointText"};
  engine::Ref<engine::Text> clearTimePointText{this, "clearTimePointText"};
  engine::Ref<engine::Text> rareWaveBonusPointText{this, "rareWaveBonusPointText"};
  engine::Ref<engine::Text> totalPointText{this, "totalPointText"};
};

// The points of a guild's battle against monsters, in rows.
class MonsterKillPointsPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::Task<> Reveal() override;

  engine::Ref<engine::SceneObject> totalContainer{this, "totalContainer"};
  engine::Ref<engine::SceneObject> assultOrderIcon{this, "assultOrderIcon"};
  engine::Ref<engine::Text> monsterPointLabel{this, "monsterPointLabel"};
  engine::Ref<engine::Text> leaderBonusLabel{this, "leaderBonusLabel"};
  engine::Ref<engine::Text> timeBonusLabel{this, "timeBonusLabel"};
  engine::Ref<engine::Text> boostBonusLabel{this, "boostBonusLabel"};
  engine::Ref<engine::Text> totalPointsLabel{this, "totalPointsLabel"};
  bool hasLeaderBonus = false;
};

// The points for helping beginners.
class ReliefPointPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::Ref<engine::SceneObject> beginnerObj{this, "beginnerObj"};
  engine::Ref<engine::Text> beginnerPoint{this, "beginnerPoint"};
  engine::Ref<engine::SceneObject> leaderFirstClearObj{this, "leaderFirstClearObj"};
  engine::Ref<engine::Text> leaderFirstClearPoint{this, "leaderFirstClearPoint"};
};

}  // namespace battle
