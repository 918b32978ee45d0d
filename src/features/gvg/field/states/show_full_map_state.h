// The player reads the map and sets pins on it, while the war goes on behind it.

#pragma once

#include "features/gvg/field/hud/ui_manager.h"
#include "features/gvg/field/map/full_map_manager.h"
#include "features/gvg/session/state_machine.h"

namespace gvg {

class ShowFullMapState : public StateMachine {
 public:
  ShowFullMapState(FullMapManager& map, UIManager& uiManager) : map(map), uiManager(uiManager) {}

  void OnStateEnter();

 private:
  void OnStateExit() override;

  engine::Weak<FullMapManager> map;
  engine::Weak<UIManager> uiManager;
};

}  // namespace gvg
