// The strip of an area's stages.

#pragma once

#include "engine/rx/property.h"
#include "features/dungeons/stages/rules/dungeon_stage.h"
#include "ui/lists/scroll_view.h"

namespace dungeons {

class DungeonStageButtonSelectionView : public engine::Component {
 public:
  void SetStages(std::vector<StagePtr> value);
  void SetViewStageId(uint32_t stageId) { viewStageId = stageId; }  // highlights it
  void ScrollTo(uint32_t stageId);

  rx::Observable<StagePtr> OnTapDifficultButton() const { return tapped; }

 private:
  engine::Ref<ui::HorizontalScrollView> list{this, "list"};

  std::vector<StagePtr> stages;
  rx::ReactiveProperty<uint32_t> viewStageId;
  rx::Subject<StagePtr> tapped;
  rx::CompositeDisposable bindings;
};

}  // namespace dungeons
