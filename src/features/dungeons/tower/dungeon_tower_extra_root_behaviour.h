// "dungeon_tower_extra": towers that open for a while, and their time attacks with a ranking.

#pragma once

#include "features/battle/results/requests/time_attack_ranking.h"
#include "features/dungeons/tower/dungeon_tower_screen.h"
#include "ui/images/asset_bundle_image.h"

namespace pmaster {
class ContentsAncientTowerEx;
class ContentsRanking;
}  // namespace pmaster

namespace dungeons {

class DungeonTowerExtraRootBehaviour : public DungeonTowerScreen {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void Created() override;
  engine::Task<> SyncTop() override;
  void ShowFloor(const DungeonTowerFloor& floor) override;
  bool AsksForClearedFloors() const override { return !IsTimeAttack(); }

  bool IsTimeAttack() const { return tower->dungeon.content->Type() == DungeonType::TowerExtraTimeAttack; }
  const pmaster::ContentsAncientTowerEx& Terms() const;
  const pmaster::ContentsRanking& Ranking() const;  // only for a time attack
  void ShowDates() const;
  engine::Task<> OpenRanking();

  engine::Ref<ui::AssetBundleImage> bgAssetBundleImage{this, "bgAssetBundleImage"};
  engine::Ref<engine::Text> dateText{this, "dateText"};
  engine::Ref<engine::SceneObject> timeAttackView{this, "timeAttackView"};
  engine::Ref<engine::Text> totalClearTime{this, "totalClearTime"}, myRanking{this, "myRanking"};
  engine::Ref<engine::Text> timeText{this, "timeText"};  // the selected floor's best time, or the time to beat
  engine::Ref<engine::Button> boostButton{this, "boostButton"}, rankingButton{this, "rankingButton"};
  engine::Ref<engine::Button> rankingRewardButton{this, "rankingRewardButton"};

  battle::TimeAttackRankingRepository rankings;
  rx::SerialDisposable dialog;
};

}  // namespace dungeons
