// After the war: the camera moves to the place that decided the war, then the result shows.

#pragma once

#include "features/gvg/field/hud/ui_manager.h"
#include "features/gvg/field/input/user_input.h"
#include "features/gvg/field/map/full_map_manager.h"
#include "features/gvg/field/result/gvg_result.h"
#include "features/gvg/field/war_stage.h"
#include "features/gvg/session/state_machine.h"

namespace gvg {

class WarEndState : public StateMachine {
 public:
  WarEndState(WarStage& stage, UserInput& userInput, UIManager& uiManager, FullMapManager& map, GvgResult& screen)
      : stage(stage), userInput(userInput), uiManager(uiManager), map(map), screen(screen) {}

  void OnStateEnter();

 private:
  void ShowDecision(const WarResult& result);
  void ShowPlace(Pos place, int effect);

  engine::Weak<WarStage> stage;
  engine::Weak<UserInput> userInput;
  engine::Weak<UIManager> uiManager;
  engine::Weak<FullMapManager> map;
  engine::Weak<GvgResult> screen;
};

}  // namespace gvg
