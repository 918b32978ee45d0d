// Placing a building, which follows the finger from cell to cell. A wall stays on its broken one.

#pragma once

#include "features/gvg/field/hud/build_menu.h"
#include "features/gvg/field/hud/ui_manager.h"
#include "features/gvg/field/input/user_input.h"
#include "features/gvg/field/war_stage.h"
#include "features/gvg/session/state_machine.h"
#include "features/gvg/session/war_events.h"
#include "features/gvg/session/war_sgl.h"

namespace gvg {

class BuildState : public StateMachine {
 public:
  BuildState(WarStage& stage, UserInput& userInput, UIManager& uiManager, BuildMenu& menu)
      : stage(stage), userInput(userInput), uiManager(uiManager), menu(menu) {}

  void OnStateEnter(eMapObjType type);

 private:
  void OnStateExit() override;
  void BuildPosition(const glm::vec3& point);
  void CheckSite();
  void Build();
  void OnReceive(const from_server::Construction& built);

  engine::Weak<WarStage> stage;
  engine::Weak<UserInput> userInput;
  engine::Weak<UIManager> uiManager;
  engine::Weak<BuildMenu> menu;
  eMapObjType buildObjectType{};
  int buildCellId = -1, rotate = 0;
  engine::Weak<engine::SceneObject> preview;
  std::optional<WarSgl::Message::Enum> refusal;  // why nothing can be built on the cell
};

}  // namespace gvg
