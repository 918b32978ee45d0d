// The scene "gvg_field": the field of a guild war. The war goes on while the player is in a battle scene.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "features/gvg/field/battles/battle_manager.h"
#include "features/gvg/field/connection_check.h"
#include "features/gvg/field/effects/event_effects.h"
#include "features/gvg/field/hud/action_button.h"
#include "features/gvg/field/hud/build_menu.h"
#include "features/gvg/field/hud/select_respawn.h"
#include "features/gvg/field/hud/ui_manager.h"
#include "features/gvg/field/input/user_input_joy_stick.h"
#include "features/gvg/field/map/full_map_manager.h"
#include "features/gvg/field/result/gvg_result.h"
#include "features/gvg/field/war_stage.h"
#include "features/gvg/session/gvg_state.h"
#include "scene/navigation/root_behaviour.h"

namespace gvg {

struct GvGFieldSceneArgs : scene::SceneArg {
  explicit GvGFieldSceneArgs(uint32_t battleFieldId) : battleFieldId(battleFieldId) {}
  uint32_t battleFieldId;
};

class GvGFieldRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void Created() override;
  void Destroyed() override;

  void ShowTexts(uint32_t battleFieldId);
  engine::Task<> EnterWarOrHangUp(uint32_t battleFieldId, engine::Weak<scene::Scene> scene);
  engine::Task<> EnterWar(uint32_t battleFieldId, engine::Weak<scene::Scene> scene);
  void InitializeField();
  engine::Task<> Return(engine::Weak<scene::Scene> scene);
  engine::Task<> Finish(engine::Weak<scene::Scene> scene);
  void Leave(const scene::Scene& scene);

  engine::Ref<UserInput> userInput{this, "userInput"};
  engine::Ref<engine::SceneObject> plates{this, "plates"};
  engine::Template<InfoPlate> infoPlate{this, "infoPlate"};
  engine::Ref<UserInputJoyStick> userInputJoyStick{this, "userInputJoyStick"};
  engine::Ref<engine::Button> backButton{this, "backButton"}, battleFinishButton{this, "battleFinishButton"};
  engine::Ref<engine::Text> battleFinishButtonText{this, "battleFinishButtonText"};
  engine::Ref<engine::Text> sceneNameText{this, "sceneNameText"};
  engine::Ref<UIManager> uiManager{this, "uiManager"};
  engine::Ref<BuildMenu> buildMenu{this, "buildMenu"};
  engine::Ref<SelectRespawn> selectRespawn{this, "selectRespawn"};
  engine::Ref<ActionButton> actionButton{this, "actionButton"};
  engine::Ref<FullMapManager> fullMapManager{this, "fullMapManager"};
  engine::Ref<GvgResult> gvgResult{this, "gvgResult"};
  engine::Ref<ConnectionCheck> connectionCheck{this, "connectionCheck"};
  engine::Ref<engine::CanvasGroup> blind{this, "blind"};

  engine::Weak<WarStage> stage;
  GvGState gvgState;
  std::optional<BattleManager> battleManager;
  std::optional<EventEffects> eventEffects;
  bool isTraining = false;
  bool destroySingleton = false;
};

}  // namespace gvg
