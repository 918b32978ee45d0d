// "dungeon_tower": the first tower, whose cleared floors can be swept once a day.

#pragma once

#include "features/dungeons/tower/dungeon_tower_screen.h"

namespace dungeons {

class DungeonTowerRootBehaviour : public DungeonTowerScreen {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Task<> SyncTop() override;
  void RefreshSweep() const;
  engine::Task<> Sweep();
  engine::Task<> ReplaySweep();

  engine::Ref<engine::Button> sweepButton{this, "sweepButton"};
  engine::Ref<engine::Text> sweepConditionText{this, "sweepConditionText"};
};

}  // namespace dungeons
