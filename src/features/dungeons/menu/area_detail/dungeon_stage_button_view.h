// One stage in an area's strip: its difficulty and power, or what it takes to unlock it. A locked one can be selected
// too.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/dungeons/stages/detail/dungeon_difficulty_icon_view.h"

namespace dungeons {

class DungeonStageButtonView : public engine::Component {
 public:
  virtual void SetDungeonStage(StagePtr value);
  void SetSelectedStageId(uint32_t stageId) { activeObj->SetActive(stage && stage->Id() == stageId); }
  rx::Observable<StagePtr> OnTapButton() const;

 protected:
  void Created() override;

 private:
  void ShowLock() const;

  engine::Ref<engine::Button> stageButton{this, "stageButton"};
  engine::Ref<DungeonDifficultyIconView> iconView{this, "iconView"};
  engine::Ref<engine::Text> difficultyText{this, "difficultyText"}, conditionText{this, "conditionText"};
  engine::Ref<engine::Text> recommendedBattlerPowerText{this, "recommendedBattlerPowerText"};
  engine::Ref<engine::SceneObject> activeObj{this, "activeObj"}, powerObj{this, "powerObj"}, lockObj{this, "lockObj"};

  StagePtr stage;
};

}  // namespace dungeons
