// A stage's rewards as a row of icons, kept current with events and boosts.

#pragma once

#include "features/dungeons/stages/rules/dungeon_stage.h"
#include "ui/lists/scroll_view.h"

namespace dungeons {

class DungeonBonusListScrollView : public engine::Component {
 public:
  void SetDungeonStage(const StagePtr& stage);  // null keeps the icons, and stops following the last stage

  // Shows the given rewards in place of a stage's. `isClear` marks first-clear rewards as obtained.
  void CreateRewards(const std::vector<common::ReceiveBonus>& groups, bool isClear);
  void CreateList(uint32_t rewardGroupId);

 private:
  engine::Ref<ui::HorizontalScrollView> list{this, "list"};
  rx::SerialDisposable changes;
};

}  // namespace dungeons
