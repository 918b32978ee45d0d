// The button of a stage in the contest's dungeon, with its boss and its cost or its guests.

#pragma once

#include "features/dungeons/menu/area_detail/dungeon_stage_button_view.h"
#include "features/dungeons/stages/detail/dungeon_monster_view.h"
#include "features/dungeons/stages/start/dungeon_battle_start_cost_view.h"

namespace guild {

class DungeonGvEStageButtonView : public dungeons::DungeonStageButtonView {
 public:
  void SetDungeonStage(dungeons::StagePtr value) override;

 private:
  engine::Ref<dungeons::DungeonMonsterView> monsterView{this, "monsterView"};
  engine::Ref<engine::Text> monsterDetailText{this, "monsterDetailText"};
  engine::Ref<dungeons::DungeonBattleStartCostView> battleStartCostView{this, "battleStartCostView"};
  engine::Ref<engine::SceneObject> content{this, "content"};  // around the guests
  engine::RefList<ui::AssetBundleImage> guests{this, "guests", 3};
};

}  // namespace guild
