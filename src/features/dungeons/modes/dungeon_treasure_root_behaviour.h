// "dungeon_treasure": the treasure dungeon, with its fevers and the player's best results.

#pragma once

#include "features/common/rewards/bonus_icon_view.h"
#include "features/dungeons/modes/mode_screen.h"
#include "features/dungeons/stages/time/dungeon_fever_view.h"

namespace dungeons {

// Counts down during a fever; otherwise says when the next ones are.
class DungeonTreasureFeverTimeView : public engine::Component {
 public:
  void SetFever(const DungeonFever& fever);

 private:
  void Created() override;

  engine::Ref<DungeonFeverView> feverView{this, "feverView"};
  engine::Ref<engine::SceneObject> notFeverRoot{this, "notFeverRoot"};
  engine::Ref<engine::Text> rateText{this, "rateText"};
  engine::RefList<engine::Text> timeTexts{this, "timeTexts", 3};
};

class DungeonTreasureRootBehaviour : public ModeScreen {
 public:
  DungeonTreasureRootBehaviour()
      : ModeScreen({.type = DungeonType::Treasure, .tutorial = proto::FunctionalTutorialID::DungeonTreasure}) {}

 private:
  void ShowArea(const AreaPtr& area) override;
  void ShowStage(const StagePtr& stage) override;

  engine::Ref<DungeonTreasureFeverTimeView> feverTimeView{this, "feverTimeView"};
  engine::Ref<common::BonusIconView> dodoIconView{this, "dodoIconView"};
  engine::Ref<engine::Text> rank{this, "rank"}, dodo{this, "dodo"}, additionalDodo{this, "additionalDodo"};
};

}  // namespace dungeons
