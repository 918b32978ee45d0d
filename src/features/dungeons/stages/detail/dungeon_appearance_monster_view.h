// The monsters of a stage as a row of icons, those of a running event first.

#pragma once

#include "features/dungeons/stages/rules/dungeon_stage.h"
#include "ui/lists/scroll_view.h"

namespace dungeons {

class DungeonAppearanceMonsterView : public engine::Component {
 public:
  void SetDungeonStage(const StagePtr& stage);

 private:
  void Show(const DungeonStageAppearanceMonsters& appearing);

  engine::Ref<ui::HorizontalScrollView> list{this, "list"};
  rx::SerialDisposable reloads;
};

}  // namespace dungeons
