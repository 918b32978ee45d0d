// The button that sets up repeat battles. Mostly only a cleared battle stage has it.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "features/dungeons/stages/rules/dungeon_stage.h"

namespace dungeons {

class AroundButtonView : public engine::Component {
 public:
  void SetDungeonStage(const StagePtr& stage) { Object().SetActive(stage && stage->IsRepeatable()); }
  void SetInteractable(bool isInteractable) { button->SetInteractable(isInteractable); }
  rx::Observable<rx::Unit> ObserveTrigger() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
};

}  // namespace dungeons
